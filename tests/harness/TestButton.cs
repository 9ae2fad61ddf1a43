using System.Reactive;
using System.Reactive.Subjects;
using Borvane.Engine;

namespace Borvane.Tests;

/// <summary>A button that a test clicks.</summary>
public sealed class TestButton : IButton
{
    private readonly Subject<Unit> clicked = new();

    public IObservable<Unit> Clicked => clicked;

    public bool IsInteractable { get; set; }

    public void Click() => clicked.OnNext(Unit.Default);
}
