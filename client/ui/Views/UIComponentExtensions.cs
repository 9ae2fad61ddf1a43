namespace Borvane.Client.Ui;

/// <summary>Shows streams in labels.</summary>
public static class UIComponentExtensions
{
    public static IDisposable SubscribeToText(this IObservable<string> source, Label text) => source.Subscribe(value => text.Text = value);

    public static IDisposable SubscribeToText<T>(this IObservable<T> source, Label text) => source.SubscribeToText(text, static value => $"{value}");

    public static IDisposable SubscribeToText<T>(this IObservable<T> source, Label text, Func<T, string> selector) =>
        source.Select(selector).SubscribeToText(text);
}
