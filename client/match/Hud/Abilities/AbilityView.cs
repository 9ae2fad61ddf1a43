using Borvane.Client.Match.Texts;
using Borvane.Client.Ui.Look;
using Borvane.Game.Abilities;

namespace Borvane.Client.Match.Hud;

/// <summary>
/// Shows an ability as a round badge. It is grey while the ability can't be used, counts down the cooldown, and shows a tooltip
/// when the player tries to use it and can't.
/// </summary>
public sealed class AbilityView : Widget
{
    private const float ResetSeconds = 0.45f;

    private static readonly Color Wait = Color.Hex(0x0D1224).WithOpacity(0.8f);
    private static readonly Color InUse = Palette.Honey.WithOpacity(0.75f);

    private readonly CompositeDisposable enabledDisposables = [];
    private AbilityViewModel abilityViewModel = null!;
    private IAbilityUiRepository abilityUiRepository = null!;
    private FeedbackTooltipManager feedbackTooltipManager = null!;
    private FeedbackTooltip? feedbackTooltip;
    private string icon = "";
    private string category = "";
    private float sinceReset = ResetSeconds;

    public required AbilityViewModel.AbilityViewType AbilityViewType { get; init; }

    public Paint Paint { get; init; } = Paint.Slate;

    /// <summary>Shows how many moves are left, for an ability with several.</summary>
    public AbilityBarView? AbilityBarView { get; init; }

    public float FeedbackTooltipActiveDuration { get; init; } = FeedbackTooltipManager.DEFAULT_TOOLTIP_ACTIVE_DURATION;

    public AbilityViewModel ViewModel => abilityViewModel;

    protected override void Started()
    {
        abilityUiRepository = World.Assets.Get<AbilityUiRepository>("ability_texts");
        feedbackTooltipManager = ServiceLocator.Resolve<FeedbackTooltipManager>();
        abilityViewModel = new(AbilityViewType);
        abilityViewModel.AbilitySpec.Listen(this, ShowContent);
        Bind();
    }

    protected override void Enabled()
    {
        if (abilityViewModel is not null)
            Bind();
    }

    protected override void Disabled()
    {
        enabledDisposables.Clear();
        abilityViewModel?.Deactivate();
    }

    protected override void Destroyed() => abilityViewModel?.Dispose();

    protected override void Update() => sinceReset += World.Clock.Delta;

    protected override void Draw(ScreenText screen)
    {
        if (abilityViewModel is null)
            return;

        var place = Area.Middle;
        var size = Area.Size.Y;
        var state = abilityViewModel.CurrentState.Value;
        var isOff = state == AbilityViewModel.State.Disabled;
        screen.Medal(Area, isOff ? Paint.Off : Paint);
        var sign = isOff ? Palette.OffLetters : Color.White.WithOpacity(state == AbilityViewModel.State.Cooldown ? 0.35f : 1);
        screen.Sign(icon, place, size * 0.56f, sign, sign == Color.White ? 2.5f : 0);
        if (state == AbilityViewModel.State.Activated)
            screen.Ring(place, size - 6, 6, InUse, abilityViewModel.ActiveTimerNormalized.Value);

        if (state == AbilityViewModel.State.Cooldown)
        {
            screen.Ring(place, size - 6, (size - 6) / 2, Wait, abilityViewModel.CooldownTimerNormalized.Value);
            screen.Print(Numerals.Of(abilityViewModel.CooldownTimer.Value), place, size * 0.46f, rim: 3.5f);
        }

        if (sinceReset < ResetSeconds && !isOff)
        {
            var part = sinceReset / ResetSeconds;
            screen.Ring(place, size * (1 + 0.5f * part), 5 * (1 - part) + 1, Color.White.WithOpacity(1 - part));
        }

        DrawCorner(screen, place + new Vector2(size * 0.37f));
    }

    /// <summary>Draws the number of charges, or the icon of the category if there are none to count.</summary>
    private void DrawCorner(ScreenText screen, Vector2 place)
    {
        const float size = 27;
        var charges = abilityViewModel.Charges;
        if (charges < 0 && category.Length == 0)
            return;

        screen.Disc(place, size, Palette.Ink);
        if (charges >= 0)
            screen.Print(Numerals.Of(charges), place, 18, charges == 0 ? Palette.OffLetters : null, rim: 0);
        else
            screen.Sign(category, place, 17, rim: 0);
    }

    private void ShowContent(AbilitySpec? spec)
    {
        var shown = spec is not null ? abilityUiRepository.GetValueOrDefault(spec.Ability.Id.Id)
            : abilityViewModel.AbilityType is { } type ? abilityUiRepository.GetEmptyAbilityUiData(type)
            : null;
        if (shown is null)
            return;

        icon = Icons.Named(shown.Icon);
        category = spec is null ? "" : Icons.Named(shown.Category);
    }

    private void Bind()
    {
        enabledDisposables.Clear();
        abilityViewModel.Activate();
        if (AbilityBarView is not null)
            abilityViewModel.AbilitySpec
                .CombineLatest(abilityViewModel.IsTrackedPlayerFriendly, static (spec, isFriendly) => (spec, isFriendly))
                .Listen(this, enabledDisposables, shown => AbilityBarView.Initialize(shown.spec, shown.isFriendly));

        abilityViewModel.CooldownTimer.Skip(1).Where(seconds => seconds == 0).Listen(this, enabledDisposables, _ => sinceReset = 0);
        abilityViewModel.OnTryActivateAbilityFail.Where(_ => feedbackTooltip is null).Listen(this, enabledDisposables, _ => Refuse());
    }

    private void Refuse()
    {
        feedbackTooltip = feedbackTooltipManager.GetFeedbackTooltip(this);
        feedbackTooltip.Show("ui_feedback_tooltip_failed_to_activate_ability", FeedbackTooltipActiveDuration).Listen(this, _ => feedbackTooltip = null);
    }
}
