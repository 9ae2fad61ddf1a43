using System.Reactive;
using System.Text;

namespace Borvane.Engine;

/// <summary>A line of text that the player can edit. Its skin draws it.</summary>
public sealed class TextInput : Control
{
    private readonly ReactiveProperty<string> text = new("");
    private readonly Subscribers<Unit> confirmed = new();
    private KeyRepeat erasing;

    /// <summary>Subscribers get the current text at once, then every change.</summary>
    public IReadOnlyReactiveProperty<string> Values => text;

    public string Text
    {
        get => text.Value;
        set
        {
            text.Value = Filter(value, MostLetters);
            Caret = text.Value.Length;
        }
    }

    /// <summary>Raised when the player ends the writing with the key that confirms.</summary>
    public IObservable<Unit> Confirmed => confirmed;

    public int MostLetters { get; init; } = 100;

    /// <summary>
    /// The only letters that it accepts, if set. Players without a keyboard choose among them with up and down.
    /// </summary>
    public string? Letters { get; init; }

    /// <summary>Whether the player is typing. All keys are then taken as text.</summary>
    public bool IsWriting { get; private set; }

    /// <summary>The position of the caret: the number of letters before it.</summary>
    public int Caret { get; private set; }

    protected override void Disabled()
    {
        IsWriting = false;
        base.Disabled();
    }

    protected override void Used()
    {
        IsWriting = !IsWriting;
        if (!IsWriting)
            confirmed.Tell(Unit.Default);
    }

    /// <summary>A click always begins the writing. Only keys end it.</summary>
    protected override void OnReleased(bool isClick)
    {
        IsWriting &= !isClick;
        base.OnReleased(isClick);
    }

    protected override bool OnCancel()
    {
        var wasWriting = IsWriting;
        IsWriting = false;
        return wasWriting;
    }

    protected override bool OnDirection(Vector2 step)
    {
        if (!IsWriting)
            return false;

        if (step.X != 0)
            Caret = Math.Clamp(Caret + (int)step.X, 0, Text.Length);
        else if (Letters is not null)
            GoThrough(-(int)step.Y);

        return true;
    }

    protected override void OnDeselected() => IsWriting = false;

    protected override void OnKeys(float seconds)
    {
        var keys = World.Input.Keyboard;
        var typed = World.Input.Typed;
        IsWriting |= typed.Count > 0;
        if (!IsWriting)
            return;

        var isCommand = keys.IsHeld(Key.LeftControl) || keys.IsHeld(Key.RightControl) || keys.IsHeld(Key.LeftSuper)
            || keys.IsTaken(Key.LeftControl) || keys.IsTaken(Key.RightControl) || keys.IsTaken(Key.LeftSuper);
        if (isCommand)
            Command(keys);
        else
            Insert(typed);

        var isErasing = keys.IsHeld(Key.Backspace) || keys.IsTaken(Key.Backspace);
        if (erasing.IsDue(isErasing, seconds) && Caret > 0)
            Remove(Caret - 1);

        if (keys.IsPressed(Key.Delete) && Caret < Text.Length)
            Remove(Caret);

        if (keys.IsPressed(Key.Home))
            Caret = 0;

        if (keys.IsPressed(Key.End))
            Caret = Text.Length;

        keys.TakeAll();
    }

    private void Command(ButtonSet<Key> keys)
    {
        if (keys.IsPressed(Key.C) || keys.IsPressed(Key.X))
            World.Clipboard.Text = Text;

        if (keys.IsPressed(Key.X))
            Text = "";

        if (keys.IsPressed(Key.V))
            Insert([.. World.Clipboard.Text]);
    }

    private void Insert(IReadOnlyList<char> letters)
    {
        if (letters.Count == 0)
            return;

        var added = Filter(string.Concat(letters), MostLetters - Text.Length);
        var place = Caret;
        text.Value = Text.Insert(place, added);
        Caret = place + added.Length;
    }

    private void Remove(int place)
    {
        // Some characters take two chars.
        var from = place > 0 && char.IsLowSurrogate(Text[place]) ? place - 1 : place;
        var count = char.IsHighSurrogate(Text[from]) && from + 1 < Text.Length ? 2 : 1;
        text.Value = Text.Remove(from, count);
        Caret = from;
    }

    /// <summary>
    /// Replaces the letter at the caret by the next one of <see cref="Letters"/>, or adds the first one at the end of the text.
    /// </summary>
    private void GoThrough(int by)
    {
        var letters = Letters!;
        var isNew = Caret == Text.Length;
        if (isNew && Text.Length >= MostLetters)
        {
            Caret = Text.Length - 1;
            isNew = false;
        }

        var place = Caret;
        var letter = isNew ? letters[0] : letters[(letters.IndexOf(Text[place]) + by + letters.Length) % letters.Length];
        text.Value = (isNew ? Text : Text.Remove(place, 1)).Insert(place, letter.ToString());
        Caret = place;
    }

    private string Filter(string letters, int most)
    {
        var kept = new StringBuilder();
        foreach (var letter in letters)
        {
            if (kept.Length < most && !char.IsControl(letter) && Letters?.Contains(letter) != false)
                kept.Append(letter);
        }

        // Some characters take two chars, of which only the first may have had room.
        if (kept.Length > 0 && char.IsHighSurrogate(kept[^1]))
            kept.Length--;

        return kept.ToString();
    }
}
