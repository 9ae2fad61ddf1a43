using Borvane.Client.Progression;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Pictures;

namespace Borvane.Client.Season;

/// <summary>Shows a level of the season, or the season's hero after the last level.</summary>
public sealed class SeasonPassEntryView : PathRewardEntryView<SeasonPassEntryViewModel>
{
    /// <summary>Buys the level, and shows its price.</summary>
    public required Button CatchUpButton { get; init; }

    public required Label CatchUpCostText { get; init; }

    public required Widget LevelContent { get; init; }

    public required Widget FinalContent { get; init; }

    public required Widget FinalEntrySeasonHeroPlace { get; init; }

    public required Picture FinalEntrySeasonHero { get; init; }

    public required Label FinalEntrySeasonHeroName { get; init; }

    /// <summary>Buys the premium track, which ends with the hero.</summary>
    public required Button FinalEntrySeasonHeroButton { get; init; }

    public override void UpdateView(SeasonPassEntryViewModel viewModel)
    {
        base.UpdateView(viewModel);
        viewModel.LastEntry.Listen(this, Disposables, isLast =>
        {
            LevelContent.Object.IsActive = !isLast;
            FinalContent.Object.IsActive = isLast;
        });
        viewModel.PurchaseCatchUpCommand.BindTo(CatchUpButton).AddTo(Disposables);
        viewModel.EntryIndex.CombineLatest(viewModel.EntryLevel, static (index, level) => index == level)
            .Listen(this, Disposables, isNext => CatchUpButton.Object.IsActive = isNext);
        viewModel.CatchUpCost.SubscribeToText(CatchUpCostText).AddTo(Disposables);
        viewModel.SeasonHero.Listen(this, Disposables, hero =>
        {
            FinalEntrySeasonHeroPlace.Object.IsActive = hero is not null;
            FinalEntrySeasonHero.Shown = hero is null ? null : FighterPictures.FindFigure(hero.CharacterId.Id);
            FinalEntrySeasonHeroName.Term = hero?.NameLocalizationKey;
        });
        viewModel.PurchaseSeasonPassPremiumCommand.BindTo(FinalEntrySeasonHeroButton).AddTo(Disposables);
        viewModel.PurchaseSeasonPassPremiumCommand.CanExecute.Listen(this, Disposables, can => FinalEntrySeasonHeroButton.Object.IsActive = can);
    }
}

/// <summary>Shows the levels of the season side by side.</summary>
public sealed class SeasonPassGridAdapter : AbstractEntryGridAdapter<SeasonPassPanelViewModel, SeasonPassEntryView, SeasonPassEntryViewModel>
{
    protected override Vector2 CellSize => new(SeasonPassLevel.Width, 0);

    /// <summary>The entry after the last level is wider than a level.</summary>
    protected override Edges Padding => new(0, SeasonPassLevel.FinalWidth - SeasonPassLevel.Width + 20, 0, 0);

    protected override bool IsHorizontal => true;

    protected override SeasonPassEntryView Make(Widget into) => SeasonPassLevel.AddTo(into);
}
