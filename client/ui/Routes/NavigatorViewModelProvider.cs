namespace Borvane.Client.Ui;

/// <summary>Holds the navigator of everything below it, and shows the first screen.</summary>
public sealed class NavigatorViewModelProvider : ReactiveViewModelProvider<Navigator>
{
    public Route? InitialRoute { get; set; }

    public override Navigator ViewModel { get; } = new();

    protected override void Started()
    {
        if (InitialRoute is not null)
            ViewModel.NavigateAndReset(InitialRoute);
    }

    protected override void Destroyed() => ViewModel.Dispose();
}
