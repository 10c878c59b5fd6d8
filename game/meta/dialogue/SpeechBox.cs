using System.Numerics;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// The box with the text of the story's dialogue. On the speaker's side it has a tail and a plate with the speaker's name.
/// </summary>
sealed class SpeechBox : Component
{
    const float Width = 1000, Height = 240, TextSize = 46, TextWidth = 860, TextHeight = 172, NameSize = 42;

    SideParts left = null!, right = null!;
    Sprite arrow = null!;
    SceneObject nextButton = null!;
    Block block = null!;

    /// <summary>The current scale of the box. With each new line, the box grows a little for a moment.</summary>
    float bounceScale = 1;

    /// <summary>What the box shows for the speaker on one side.</summary>
    /// <param name="Direction">-1 is the left side, 1 the right side.</param>
    sealed record SideParts(int Direction, Sprite Tail, Sprite NamePlate, Label Name, Label Text);

    /// <summary>Whether the gold arrow is visible. It tells the player to continue.</summary>
    public bool ShowsNextButton { set => nextButton.Active = value; }

    protected override void Created()
    {
        block = Object.Add(new Block { Order = 5 });  // draws the box as a whole, so that it can fade
        AddSprite("dialogue-box", Object, 0, 0).Size = new(Width, Height);
        left = MakeSide(direction: -1, "dialogue-tail-left");
        right = MakeSide(direction: 1, "dialogue-tail-right");
        var button = AddSprite("button-gold", Object, 0, 0);
        button.Size = new(112, 120);
        nextButton = button.Object;
        nextButton.Scale = new(.6f, .6f, 1);  // this also makes the arrow smaller
        arrow = AddSprite("icon-next", nextButton, 0, 7);
        arrow.Size = new(74, 74);
    }

    SideParts MakeSide(int direction, string tailPicture)
    {
        var plate = AddSprite("dialogue-name", Object, 0, 0);  // SetName() gives it its size and place
        var name = new SceneObject("name", plate.Object) { Position = new(0, 4, 0) }.Add(new Label());
        var text = new SceneObject("words", Object).Add(new Label { Face = Face.Speech, Size = TextSize, Colour = Theme.Ink });
        var tail = AddSprite(tailPicture, Object, direction * 512, 14);
        return new(direction, tail, plate, name.Sized(NameSize).Coloured(Theme.CreamWhite, ButtonLook.Danger.Outline), text);
    }

    Sprite AddSprite(string picture, SceneObject parent, float x, float y) =>
        new SceneObject(picture, parent) { Position = new(x, y, 0) }.Add(new Sprite(Run.Get<Pictures>().Of(picture)) { Pivot = new(.5f) });

    /// <summary>
    /// Shows what the two sides say. A line is null if that side is silent. If both sides say the same, the text is shown once; if they say
    /// different things, each text gets one half of the box.
    /// </summary>
    public void Show(SpokenLine? leftLine, SpokenLine? rightLine)
    {
        bool doBothSpeak = leftLine != null && rightLine != null;
        bool isSameText = leftLine?.Text == rightLine?.Text;
        bool isSplit = doBothSpeak && !isSameText;
        ShowSide(left, leftLine, isSplit);
        ShowSide(right, rightLine, isSplit);
        if (doBothSpeak && isSameText) right.Text.Text = "";  // the left label shows it already
        Object.StopMotion();
        Object.Animate(.97, 1, .2, v => bounceScale = (float)v).With(Ease.OutBack, overshoot: 4);
    }

    void ShowSide(SideParts parts, SpokenLine? line, bool isSplit)
    {
        parts.Tail.On = line != null;
        parts.NamePlate.Object.Active = line is { Speaker.Length: > 0 };
        parts.Text.Text = line?.Text ?? "";
        if (line == null) return;
        SetName(parts, line.Speaker);

        const float GapBetweenTexts = 48;
        float width = isSplit ? (TextWidth - GapBetweenTexts) / 2 : TextWidth;
        float x = isSplit ? parts.Direction * (GapBetweenTexts + width) / 2 : 0;
        FitText(parts.Text, width);
        parts.Text.Object.Position = new(x, MiddleOf(parts.Text), 0);
        parts.Text.Object.StopMotion();
        parts.Text.Object.Animate(0, 1, .14, v => parts.Text.Alpha = (float)v);
    }

    /// <summary>English text begins at the upper left, right below the speaker's name. Other text is centred.</summary>
    /// <returns>The height of the text's middle over the middle of the box.</returns>
    static float MiddleOf(Label text)
    {
        const float Centred = 2, TopBelowName = 72;
        return TranslationUtil.IsEnglish() ? Math.Max(Centred, TopBelowName - text.TextSize.Y / 2) : Centred;
    }

    /// <summary>Shows the speaker's name. The plate is as wide as the name needs, and its outer end stays in its place.</summary>
    static void SetName(SideParts parts, string name)
    {
        const float PlatePadding = 130, MinPlateWidth = 280, PlateHeight = 76, MaxNameWidth = 290;
        const float OuterEnd = 420, PlateY = 118;  // counted from the middle of the box
        var label = parts.Name;
        label.Text = name;
        label.Width = MaxNameWidth;
        label.ShrinkToFit = true;
        float width = Math.Max(MinPlateWidth, label.TextSize.X + PlatePadding);
        parts.NamePlate.Size = new(width, PlateHeight);
        parts.NamePlate.Object.Position = new(parts.Direction * (OuterEnd - width / 2), PlateY, 0);
    }

    /// <summary>Wraps a long text, and makes it smaller if necessary, so that nothing is cut off.</summary>
    static void FitText(Label label, float width)
    {
        label.Width = width;
        label.Height = TextHeight;
        label.ShrinkToFit = true;
        label.Side = TranslationUtil.IsEnglish() ? Side.Left : Side.Middle;
    }

    /// <param name="visibility">From 0 to 1. The box grows and rises while it fades in.</param>
    public void Place(float visibility)
    {
        const float FinalHeight = 150, RiseHeight = 50, ButtonX = 360, ButtonY = -100;
        float scale = (.86f + .14f * (float)Ease.OutBack.Apply(visibility)) * bounceScale;  // grows from 86 % of its size
        int readingDirection = TranslationUtil.IsRTL() ? -1 : 1;
        block.Alpha = Math.Min(1, visibility * 1.6f);  // fades in faster than it grows
        Object.Scale = new(scale, scale, 1);
        Object.Position = new(0, FinalHeight - (1 - visibility) * RiseHeight, 0);
        float sway = 5 * MathF.Sin((float)Clock.Time * 5);  // the button sways a little
        nextButton.Position = new(readingDirection * (ButtonX + sway), ButtonY, 0);
        arrow.Object.Scale = new Vector3(readingDirection, 1, 1);
    }
}

/// <summary>What one side of the dialogue says, in the player's language.</summary>
sealed record SpokenLine(string Speaker, string Text);
