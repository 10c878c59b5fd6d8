using System.Numerics;

namespace Wemble.Ui;

/// <summary>
/// A button. Texts inside it get the colours of its <see cref="ButtonLook"/> and half the button's height as their size, unless they have
/// their own colour or size.
/// </summary>
public sealed class Button(ButtonLook look) : Component, IMeasured
{
    const float DefaultHeight = 120, RepeatSeconds = .15f;

    // The picture of a button has a thick lower edge, so the content sits a little above the middle. It moves down while the button is
    // pressed. Both are shares of the height.
    const float ContentOffset = -.06f, PressedContentOffset = .01f;

    /// <summary>Labels without a size of their own. <see cref="Measure"/> gives them half the button's height.</summary>
    readonly List<Label> labelsWithButtonSize = [];

    /// <summary>Labels with the outline of the button's look. It is grey while the button isn't usable.</summary>
    readonly List<Label> labelsWithButtonOutline = [];
    Pane pane = null!;
    PartLayout? content;
    Block? contentFade;
    TapArea area = null!;
    ButtonLook look = look;
    bool usable = true, isHovered;

    public event Action Tapped = () => { };

    /// <summary>If true, <see cref="Tapped"/> is raised again and again while the button is held.</summary>
    public bool RepeatsWhileHeld { get; set; }

    /// <summary>
    /// Whether <see cref="Tapped"/> is raised when the player lets go. Set it to false for buttons that repeat while they are held, or the
    /// release would count as one more tap.
    /// </summary>
    public bool TapsOnRelease { get; set; } = true;
    public AudioLibrary Sound { get; set; } = AudioLibrary.BUTTON_NORMAL;

    /// <summary>If false, the button is grey, its content is dimmed, and taps do nothing.</summary>
    public bool Usable
    {
        get => usable;
        set
        {
            usable = value;
            if (pane != null) ShowState();
        }
    }

    public ButtonLook Look
    {
        get => look;
        set
        {
            look = value;
            if (pane != null) ShowState();
        }
    }

    protected override void Created()
    {
        // The first child is what stands on the button: a text, an icon or both. Its layout tells where it is.
        content = Object.Children.Count > 0 ? Object.Children[0].Find<PartLayout>() : null;
        pane = Object.AddBehind(new Pane { Picture = LookPicture() });
        contentFade = content?.Object.Add(new Block());  // makes the content paler while the button isn't usable
        area = this.AddTapArea();
        area.Pressed += OnPressed;
        area.Released += OnReleased;
        area.Tapped += OnTapped;
        StyleLabels();
        ShowState();
    }

    /// <summary>
    /// Gives the button's colours to labels without a colour of their own. Also collects the labels whose size or outline the button has to
    /// change later.
    /// </summary>
    void StyleLabels()
    {
        foreach (var label in Object.FindAllBelow<Label>())
        {
            bool hasDefaultSize = label.Size == Theme.Body;
            bool hasDefaultColour = label.Colour == Theme.Ink;
            if (hasDefaultSize) labelsWithButtonSize.Add(label);
            if (hasDefaultColour) label.Coloured(look.TextColour, look.Outline);
            bool hasButtonOutline = label.OutlineColour == look.Outline && look.Outline.Alpha > 0;
            if (hasButtonOutline) labelsWithButtonOutline.Add(label);
            label.ShrinkToFit = true;
        }
    }

    /// <summary>Shows whether the button is usable and pressed.</summary>
    void ShowState()
    {
        if (!usable) pane.Picture = Pictures.Of("button-disabled");
        else if (area.IsHeld) pane.Picture = LookPicture("-pressed");
        else pane.Picture = LookPicture();
        pane.PictureScale = look.PictureScale;
        if (contentFade != null) contentFade.Alpha = usable ? 1 : .8f;
        foreach (var label in labelsWithButtonOutline) label.OutlineColour = usable ? look.Outline : Theme.Greyed;
    }

    Pictures Pictures => Run.Get<Pictures>();

    /// <summary>The look's picture whose name has this ending. If there is none, the picture without an ending.</summary>
    Picture LookPicture(string ending = "") => Pictures.Of(Pictures.Has(look.Picture + ending) ? look.Picture + ending : look.Picture);

    void OnPressed(Finger finger)
    {
        if (!usable) return;
        ShowState();
        Squash.Down(Object);
        if (RepeatsWhileHeld) Begin(RepeatWhileHeld());
    }

    /// <summary>Makes the button a little larger while the mouse is over it, unless it is pressed.</summary>
    protected override void LateFrame()
    {
        bool isMouseOver = usable && Run.Get<MouseOver>().Area == area;
        if (isMouseOver == isHovered || area.IsHeld) return;
        isHovered = isMouseOver;
        Squash.Hover(Object, isMouseOver);
    }

    IEnumerator<Wait> RepeatWhileHeld()
    {
        while (area.IsHeld && usable)
        {
            Tapped();
            yield return Wait.Seconds(RepeatSeconds);
        }
    }

    void OnReleased(Finger finger)
    {
        isHovered = false;  // if the mouse is still over the button, LateFrame makes it larger again
        ShowState();
        Squash.Up(Object);
    }

    void OnTapped()
    {
        if (!usable) return;
        PlindoAudio.Play(Sound);
        if (TapsOnRelease) Tapped();
    }

    public Vector2 Measure(AvailableSpace available)
    {
        var layout = this.Layout();
        layout.Height ??= DefaultHeight;
        float height = layout.Height.Value;
        if (content == null) return new(height, height);

        // The place of the content and the size of its texts depend on the button's height.
        bool isPressed = area.IsHeld && usable;
        content.Offset = new(0, height * (isPressed ? PressedContentOffset : ContentOffset));
        foreach (var label in labelsWithButtonSize) label.Sized(height / 2);
        return new(height * 1.5f, height);  // the least width: if the text is wider, the layout makes the button wider too
    }

    public void Arrange(Vector2 size) { }
}
