namespace Borvane.Client.Progression;

/// <summary>Shows the quests, and only the next locked entries.</summary>
public sealed class QuestGridAdapter : AbstractEntryGridAdapter<QuestPanelViewModel, QuestEntryView, QuestEntryViewModel>
{
    private int made;

    protected override Vector2 CellSize => new(0, QuestEntry.Height);

    protected override float Gap => 9;

    protected override Edges Padding => new(14, 14, 8, 8);

    protected override int Count => Model.EntriesToShow.Value;

    protected override QuestEntryView Make(Widget into) => QuestEntry.AddTo(into, made++);

    protected override void Started()
    {
        base.Started();
        Model.EntriesToShow.Listen(this, _ => Reset());
    }
}
