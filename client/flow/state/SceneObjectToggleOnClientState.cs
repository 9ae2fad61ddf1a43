namespace Borvane.Client.Flow.State;

/// <summary>
/// Activates and deactivates objects of its scene when the client's state changes. An object that isn't listed for a state stays
/// as it is.
/// </summary>
public sealed class SceneObjectToggleOnClientState : Component
{
    public Dictionary<ClientState, IReadOnlyList<SceneObject>> EnableTable { get; init; } = [];

    /// <summary>Applied second, so an object in both lists of a state is inactive.</summary>
    public Dictionary<ClientState, IReadOnlyList<SceneObject>> DisableTable { get; init; } = [];

    protected override void Started() => ServiceLocator.Resolve<IClientStateMachine>().State.Listen(this, state =>
    {
        Switch(EnableTable, state, true);
        Switch(DisableTable, state, false);
    });

    private static void Switch(Dictionary<ClientState, IReadOnlyList<SceneObject>> table, ClientState state, bool isOn)
    {
        foreach (var listed in table.GetValueOrDefault(state) ?? [])
            listed.IsActive = isOn;
    }
}
