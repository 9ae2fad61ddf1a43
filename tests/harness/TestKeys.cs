using Borvane.Engine;

namespace Borvane.Tests;

/// <summary>Simulates a player who uses a world's screens with pointer, keyboard or gamepad.</summary>
public sealed class TestKeys : ISelectionKeys
{
    private readonly World world;

    public TestKeys(World world)
    {
        this.world = world;
        world.Selection.Keys = this;
    }

    public Vector2 Direction { get; private set; }

    public bool IsSubmitPressed { get; private set; }

    public bool IsCancelPressed { get; private set; }

    public void Steer(Vector2 direction)
    {
        Direction = direction;
        world.Step(0.05);
        Direction = Vector2.Zero;
        world.Step(0.05);
    }

    public void Submit()
    {
        IsSubmitPressed = true;
        world.Step(0.05);
        IsSubmitPressed = false;
    }

    public void Cancel()
    {
        IsCancelPressed = true;
        world.Step(0.05);
        IsCancelPressed = false;
    }

    public void Click(Vector2 place)
    {
        world.Input.Pointer.MoveTo(place * world.View.Screen.Scale);
        world.Input.Pointer.Buttons.Press(MouseButton.Left);
        world.Step(0.05);
        world.Input.Pointer.Buttons.Release(MouseButton.Left);
        world.Step(0.05);
    }

    public void TakeDirection()
    {
    }

    public void TakeSubmit()
    {
    }

    public void TakeCancel()
    {
    }
}
