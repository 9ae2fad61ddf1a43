namespace Borvane.Client.Ui;

/// <summary>Shows a popup and its buttons. Texts and pictures without a widget are left out.</summary>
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

    /// <summary>The player's answers, of which only the first counts.</summary>
    protected virtual IObservable<bool> Answers => Clicks(OkButton, true).Merge(Clicks(CancelButton, false)).Merge(Clicks(CloseButton, false));

    /// <summary>The ok button, unless it is hidden or disabled.</summary>
    protected override SceneObject? DefaultSelectable =>
        (OkButton is { Button.IsInteractable: false } ? FirstShown(CancelButton, CloseButton, OkButton) : FirstShown(OkButton, CancelButton, CloseButton))?.Object;

    /// <summary>
    /// Answers no, or yes where that is the only answer. Always returns true, so that the screens below don't react too.
    /// </summary>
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
            // The screen below may belong to another layer, which doesn't restore its selection when this popup closes.
            var before = World.Selection.Selected;
            group.Add(Disposable.Create(() => World.Selection.Select(before is { IsActiveInHierarchy: true } ? before : null)));
        });
    }

    /// <summary>Lets the buttons answer the view model's questions while the view is shown.</summary>
    protected void AnswerByButtons() => WhenActivated((popup, group) =>
        popup.ShowPopupInteraction.RegisterHandler(context => Answer(context)).AddTo(group));

    /// <summary>Shows the texts, the buttons and the picture of a question.</summary>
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

    /// <summary>Shows these buttons and hides the others.</summary>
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

    /// <summary>Hides a line without text, so that it takes no room.</summary>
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
