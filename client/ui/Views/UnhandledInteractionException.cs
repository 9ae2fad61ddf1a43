namespace Borvane.Client.Ui;

/// <summary>Thrown when no handler has answered a question.</summary>
public sealed class UnhandledInteractionException<TInput, TOutput> : Exception
{
    public UnhandledInteractionException(Interaction<TInput, TOutput> interaction, TInput input)
        : this("Failed to find a registration for a Interaction.")
    {
        Interaction = interaction;
        Input = input;
    }

    public UnhandledInteractionException()
    {
    }

    public UnhandledInteractionException(string message)
        : base(message)
    {
    }

    public UnhandledInteractionException(string message, Exception innerException)
        : base(message, innerException)
    {
    }

    public Interaction<TInput, TOutput>? Interaction { get; }

    public TInput? Input { get; }
}
