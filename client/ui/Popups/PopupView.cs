namespace Borvane.Client.Ui;

/// <summary>Shows a popup and its buttons. What it has no widget for is left out.</summary>
public abstract class PopupView<T> : DynamicSelectableView<T>, ICancellable
    where T : PopUpViewModel
{
    public Label? HeaderText { get; init; }

    public Label? TitleText { get; init; }

    public Label? DescText { get; init; }

    public Picture? ContentImage { get; init; }

    /// <summary>Answers yes.</summary>
    public virtual ButtonUi? OkButton { get; init; }

    /// <summary>Answers no.</summary>
    public ButtonUi? CancelButton { get; init; }

    /// <inheritdoc cref="CancelButton"/>
    public ButtonUi? CloseButton { get; init; }

    /// <summary>What the player answers, of which the first counts.</summary>
    protected virtual IObservable<bool> Answers => Clicks(OkButton, true).Merge(Clicks(CancelButton, false)).Merge(Clicks(CloseButton, false));

    /// <summary>What says yes, unless it is off.</summary>
    protected override SceneObject? DefaultSelectable =>
        (OkButton is { Button.IsInteractable: false } ? FirstShown(CancelButton, CloseButton, OkButton) : FirstShown(OkButton, CancelButton, CloseButton))?.Object;

    /// <summary>Says no, or yes where that is the only answer. Whatever lies below hears nothing of it.</summary>
    public bool Cancel()
    {
        FirstShown(CancelButton, CloseButton, OkButton)?.Button.Use();
        return true;
    }

    protected override void Created()
    {
        base.Created();
        WhenActivated(group =>
        {
            // What lies below may be another layer's, which doesn't know that the player was away.
            var before = World.Selection.Selected;
            group.Add(Disposable.Create(() => World.Selection.Select(before is { IsActiveInHierarchy: true } ? before : null)));
        });
    }

    /// <summary>Lets the buttons answer what the view model asks, while the view is shown.</summary>
    protected void AnswerByButtons() => WhenActivated((popup, group) =>
        popup.ShowPopupInteraction.RegisterHandler(context => Answer(context)).AddTo(group));

    /// <summary>Says what is asked.</summary>
    protected virtual void Show(GenericPopupOptions options, Navigator navigator)
    {
        if (options.IsLocalized)
            SetLocalizedText(options);
        else
            SetNonLocalizedText(options);

        HandleButtons(options.PopupActions);
        HandleContentImage(options);
    }

    protected void SetLocalizedText(GenericPopupOptions options) => SetTexts(options, static (label, term) => label.Term = term);

    protected void SetNonLocalizedText(GenericPopupOptions options) => SetTexts(options, static (label, text) => label.Text = text);

    /// <summary>Shows each button that is wanted, and no other.</summary>
    protected void HandleButtons(GenericPopupActions actions)
    {
        OkButton?.Object.IsActive = actions.HasFlag(GenericPopupActions.Ok);
        CancelButton?.Object.IsActive = actions.HasFlag(GenericPopupActions.Cancel);
        CloseButton?.Object.IsActive = actions.HasFlag(GenericPopupActions.Close);
    }

    protected void HandleContentImage(GenericPopupOptions options)
    {
        if (ContentImage is null)
            return;

        ContentImage.Shown = options.ContentVisual;
        ContentImage.Object.IsActive = options.ContentVisual is not null;
    }

    private static ButtonUi? FirstShown(params ReadOnlySpan<ButtonUi?> buttons)
    {
        foreach (var button in buttons)
        {
            if (button is { Object.IsActive: true })
                return button;
        }

        return null;
    }

    /// <summary>A line without words takes no room.</summary>
    private static void SetLine(Label? label, string? text, Action<Label, string> set)
    {
        if (label is null)
            return;

        set(label, text ?? "");
        label.Object.IsActive = !string.IsNullOrEmpty(text);
    }

    private static void SetCaption(ButtonUi? button, string? caption, string otherwise, Action<Label, string> set)
    {
        if (button?.Text is not { } label)
            return;

        if (string.IsNullOrEmpty(caption))
            label.Term = otherwise;
        else
            set(label, caption);
    }

    private static IObservable<bool> Clicks(ButtonUi? button, bool answer) =>
        button?.Button.Clicked.Select(_ => answer) ?? Observable.Never<bool>();

    private void SetTexts(GenericPopupOptions options, Action<Label, string> set)
    {
        SetLine(HeaderText, options.Header, set);
        SetLine(TitleText, options.Title, set);
        SetLine(DescText, options.Desc, set);
        SetCaption(OkButton, options.OkButtonText, ScriptTerms.btn_ok, set);
        SetCaption(CancelButton, options.CancelButtonText, ScriptTerms.btn_return_to_lobby, set);
    }

    private IObservable<Unit> Answer(InteractionContext<(GenericPopupOptions Options, Navigator Navigator), bool> context)
    {
        Show(context.Input.Options, context.Input.Navigator);
        if (IsInteractable)
            SetSelectedObject();

        return Answers
            .Take(1)
            .Do(context.SetOutput)
            .AsUnit();
    }
}
