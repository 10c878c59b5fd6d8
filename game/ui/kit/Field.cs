using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Wemble.Ui;

/// <summary>
/// A text field of one line. A tap activates it. Enter, or a tap elsewhere, ends typing. Tab goes to the next field. A text that is longer
/// than the field scrolls with the caret.
/// </summary>
public sealed class Field(string text, string hint) : Component, ITypist, IMeasured
{
    const double BlinkSeconds = 1.06;
    const float CaretWidth = 4, CaretHeight = 46;

    /// <summary>How far letters may reach over the sides of the field before they are cut off.</summary>
    const float SideMargin = 6;

    readonly Label textLabel = new() { IsWrittenByOthers = true, Pivot = new(0, .5f), Size = Theme.Body, Colour = Theme.Ink };
    readonly Label hintLabel = new()
    {
        Text = hint, ShrinkToFit = true, Side = Side.Start, Size = Theme.Body, Colour = Theme.Ink, Alpha = .55f,
    };
    readonly ColouredArea caret = new(Theme.Ink), selection = new(new(0x552CC0BB));
    readonly Block clip = new();
    string text = TextFromOthers.Clean(text);

    /// <summary>The caret's distance from the left end of the text for each position in it. Null after a change of the text.</summary>
    float[]? caretDistances;

    /// <summary>Where the text begins, from the middle of the field. Changes when a long text scrolls.</summary>
    float textLeft;

    /// <summary>The position of the caret: the number of characters before it.</summary>
    int caretIndex;
    double caretMovedAt;
    bool isAllSelected, hidesLetters;

    public event Action<string> Changed = _ => { };

    /// <summary>Raised when the player presses Enter.</summary>
    public event Action<string> Submitted = _ => { };

    /// <summary>Raised for each special key, before the field reacts to it. Meanwhile nobody else receives keys, except F12.</summary>
    public event Action<EditKey> KeyPressed = _ => { };
    public int MaxLetters { get; set; } = 40;
    public bool IsActive { get; private set; }

    /// <summary>True for a password: the field shows dots, and the text can't be copied.</summary>
    public bool HidesLetters
    {
        get => hidesLetters;
        set
        {
            hidesLetters = value;
            ShowText();
        }
    }

    public string Text
    {
        get => text;
        set
        {
            text = TextFromOthers.Clean(value);
            caretIndex = text.Length;
            isAllSelected = false;
            ShowText();
        }
    }

    protected override void Created()
    {
        caretIndex = text.Length;
        var line = new SceneObject("line", Object);
        line.Add(clip);
        Drawable[] partsFromBackToFront = [selection, textLabel, hintLabel, caret];
        foreach (var part in partsFromBackToFront) new SceneObject("mark", line).Add(part);
        var area = this.AddTapArea();
        area.Pressed += MoveCaretTo;
        area.Tapped += Activate;
        ShowText();
    }

    protected override void Disabled() => Deactivate();

    public void Activate()
    {
        if (IsActive) return;
        IsActive = true;
        caretMovedAt = Clock.Real;
        Run.Get<Keys>().BeginText(this);
        Run.Get<Touch>().FingerPressed += DeactivateIfTouchedElsewhere;
        ShowText();
    }

    /// <summary>Activates the field and selects its text, so that typing replaces it.</summary>
    public void ActivateToReplace()
    {
        Activate();
        isAllSelected = text.Length > 0;
    }

    public void Deactivate()
    {
        if (!IsActive) return;
        IsActive = false;
        isAllSelected = false;
        Run.Get<Keys>().EndText(this);
        Run.Get<Touch>().FingerPressed -= DeactivateIfTouchedElsewhere;
        ShowText();
    }

    void DeactivateIfTouchedElsewhere(Finger finger)
    {
        var distance = Vector2.Abs(this.PlaceOf(finger));
        var halfSize = this.Layout().Size / 2;
        if (distance.X > halfSize.X || distance.Y > halfSize.Y) Deactivate();
    }

    void MoveCaretTo(Finger finger)
    {
        if (!IsActive) return;
        float x = this.PlaceOf(finger).X - textLeft;
        MoveCaret(CaretStops.MinBy(stop => Math.Abs(CaretDistance(stop) - x)));
    }

    void ITypist.Type(string letters) => Type(letters);

    /// <summary>Inserts letters at the caret, or replaces the selected text. Letters beyond the limit are left out.</summary>
    void Type(string letters)
    {
        if (isAllSelected)
        {
            text = "";
            caretIndex = 0;
        }
        string cleaned = TextFromOthers.Clean(letters.Trim('\r', '\n'));  // pasted text may contain control characters
        int count = Math.Clamp(MaxLetters - text.Length, 0, cleaned.Length);
        if (count > 0 && char.IsHighSurrogate(cleaned[count - 1])) count--;  // don't cut an emoji in two
        text = text.Insert(caretIndex, cleaned[..count]);
        caretIndex += count;
        OnEdited();
    }

    void ITypist.Press(EditKey key)
    {
        KeyPressed(key);
        switch (key)
        {
            case EditKey.Backspace or EditKey.Delete when isAllSelected: Type(""); break;  // replaces the selected text by nothing
            case EditKey.Backspace when caretIndex > 0: DeleteUntil(PreviousStop); break;
            case EditKey.Delete when caretIndex < text.Length: DeleteUntil(NextStop); break;
            case EditKey.Left: MoveCaret(textLabel.IsRightToLeft ? NextStop : PreviousStop); break;
            case EditKey.Right: MoveCaret(textLabel.IsRightToLeft ? PreviousStop : NextStop); break;
            case EditKey.Home: MoveCaret(0); break;
            case EditKey.End: MoveCaret(text.Length); break;
            case EditKey.SelectAll: ActivateToReplace(); break;
            case EditKey.Copy when !hidesLetters: Run.Get<Device>().Clipboard = text; break;  // all of the text, even if it isn't selected
            case EditKey.Cut when !hidesLetters && isAllSelected:
                Run.Get<Device>().Clipboard = text;
                Type("");
                break;
            case EditKey.Paste: Type(Run.Get<Device>().Clipboard); break;
            case EditKey.Tab: NextField.Activate(); break;
            case EditKey.Back: Deactivate(); break;
            case EditKey.Enter:
                Deactivate();
                Submitted(text);
                break;
        }
    }

    /// <summary>The next field in the same dialog. After the last field comes the first.</summary>
    Field NextField
    {
        get
        {
            var dialog = Object.FindAbove<BasePopup>()?.Object ?? Object.FindAbove<Canvas>()!.Object;
            var fields = dialog.FindAllBelow<Field>().Where(other => other.Object.ActiveInTree).ToList();
            return fields[(fields.IndexOf(this) + 1) % fields.Count];
        }
    }

    /// <summary>The positions at which the caret can stand. Letters of several characters, such as emoji, are not split.</summary>
    int[] CaretStops => [.. StringInfo.ParseCombiningCharacters(text), text.Length];
    int PreviousStop => CaretStops.LastOrDefault(stop => stop < caretIndex);
    int NextStop => CaretStops.FirstOrDefault(stop => stop > caretIndex, text.Length);

    /// <summary>Deletes the text between the caret and another position.</summary>
    void DeleteUntil(int index)
    {
        int start = Math.Min(caretIndex, index);
        text = text.Remove(start, Math.Abs(index - caretIndex));
        caretIndex = start;
        OnEdited();
    }

    void MoveCaret(int index)
    {
        caretIndex = index;
        caretMovedAt = Clock.Real;
        isAllSelected = false;
    }

    void OnEdited()
    {
        MoveCaret(caretIndex);  // ends the selection, and shows the caret at once
        ShowText();
        Changed(text);
    }

    void ShowText()
    {
        textLabel.Text = hidesLetters ? new('•', text.Length) : text;
        hintLabel.Text = text.Length == 0 && !IsActive ? hint : "";
        caretDistances = null;
        var pane = Object.Find<Pane>();
        if (pane != null) pane.Picture = Run.Get<Pictures>().Of(IsActive ? "text-field-active" : "text-field");
    }

    float CaretDistance(int index)
    {
        caretDistances ??= textLabel.CaretPositions();
        return caretDistances[Math.Min(index, caretDistances.Length - 1)];
    }

    Vector2 IMeasured.Measure(AvailableSpace available) => default;

    /// <summary>Places the text, the caret and the selection. This runs in every frame, so the caret can blink.</summary>
    void IMeasured.Arrange(Vector2 size)
    {
        float halfWidth = size.X / 2;
        float textWidth = textLabel.TextSize.X;

        // These methods set textLeft.
        if (textWidth <= size.X) AlignShortText(halfWidth, textWidth);
        else FillFieldWithLongText(halfWidth, textWidth);
        ScrollTo(IsActive ? caretIndex : 0, halfWidth);  // while nobody types, to the beginning

        clip.ClipArea = new(-halfWidth - SideMargin, -size.Y / 2, halfWidth + SideMargin, size.Y / 2);
        hintLabel.Width = size.X;
        textLabel.Object.Position = new(textLeft, 0, 0);
        bool showsCaret = IsActive && (Clock.Real - caretMovedAt) % BlinkSeconds < BlinkSeconds / 2;
        caret.SetArea(textLeft + CaretDistance(caretIndex) - CaretWidth / 2, showsCaret ? CaretWidth : 0);
        selection.SetArea(textLeft, isAllSelected ? textWidth : 0);
    }

    /// <summary>A text that fits into the field stands at the side where reading begins.</summary>
    void AlignShortText(float halfWidth, float textWidth)
    {
        bool isAlwaysLeftToRight = Object.FindAbove<Canvas>() is { IsAlwaysLeftToRight: true };
        bool standsRight = Run.Get<Reading>().RightToLeft && !isAlwaysLeftToRight;
        textLeft = standsRight ? halfWidth - textWidth : -halfWidth;
    }

    /// <summary>Moves a long text so that no part of the field is empty, for example after letters at its end were deleted.</summary>
    void FillFieldWithLongText(float halfWidth, float textWidth)
    {
        float leftWhenEndIsShown = halfWidth - textWidth;
        float leftWhenStartIsShown = -halfWidth;
        textLeft = Math.Clamp(textLeft, leftWhenEndIsShown, leftWhenStartIsShown);
    }

    /// <summary>Scrolls the text just so far that this position in it is visible.</summary>
    void ScrollTo(int index, float halfWidth)
    {
        float distance = CaretDistance(index);
        float placeInField = Math.Clamp(textLeft + distance, -halfWidth, halfWidth);
        textLeft = placeInField - distance;
    }

    /// <summary>Draws the caret, or the background of the selected text.</summary>
    sealed class ColouredArea(SKColor colour) : Drawable
    {
        SKRect area;

        public void SetArea(float left, float width) => area = SKRect.Create(left, -CaretHeight / 2, width, CaretHeight);

        protected override void Paint(Painter p)
        {
            if (area.Width > 0) p.FillArea(area, colour, 2);
        }
    }
}
