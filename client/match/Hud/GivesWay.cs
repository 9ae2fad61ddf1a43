namespace Borvane.Client.Match.Hud;

/// <summary>Fades a part of the HUD while another character is behind it, so that it doesn't hide opponents.</summary>
public sealed class GivesWay : Component
{
    private const float Faint = 0.35f;
    private const float FadesPerSecond = 5;

    private CharacterViewManager characters = null!;

    public required Widget Part { get; init; }

    public required WidgetGroup Group { get; init; }

    public static void AddTo(Widget part) => part.Object.Add(new GivesWay { Part = part, Group = part.Object.Add(new WidgetGroup()) });

    protected override void Started() => characters = ServiceLocator.Resolve<CharacterViewManager>();

    protected override void Update() =>
        Group.Opacity = Numbers.MoveTowards(Group.Opacity, characters.HasOthersIn(Part.Area) ? Faint : 1, World.Clock.Delta * FadesPerSecond);
}
