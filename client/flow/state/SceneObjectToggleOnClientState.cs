namespace Borvane.Client.Flow.State;

/// <summary>Switches objects of its scene on and off as the player goes from state to state. What no list names stays as it is.</summary>
public sealed class SceneObjectToggleOnClientState : Component
{
    public Dictionary<ClientState, IReadOnlyList<SceneObject>> EnableTable { get; init; } = [];

    /// <summary>Comes second: what stands in both lists of a state is off.</summary>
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
