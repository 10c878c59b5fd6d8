using System.Numerics;

namespace Wemble.Ui;

/// <summary>Something to press. Texts in it take its colours and half its height, unless they have their own.</summary>
public sealed class Button(ButtonLook look) : Component, IMeasured
{
    const float UsualHeight = 120, RepeatSeconds = .15f;

    // Its face ends above the lip; pressed, the face goes down. In shares of the height.
    const float FaceUp = -.06f, FacePressed = .01f;

    readonly List<Label> words = [], edged = [];
    Pane pane = null!;
    Seat? face;
    Block? dimmed;
    TapArea area = null!;
    ButtonLook look = look;
    bool usable = true, isHovered;

    public event Action Tapped = () => { };

    /// <summary>Held, it acts at once and again and again.</summary>
    public bool RepeatsWhileHeld { get; set; }

    /// <summary>False for arrows that count: letting go is no further step.</summary>
    public bool ClicksOnRelease { get; set; } = true;
    public AudioLibrary Sound { get; set; } = AudioLibrary.BUTTON_NORMAL;

    /// <summary>When false it stays where it is, greyed, with its content dimmed.</summary>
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
        pane = Object.AddBehind(new Pane { Picture = Picture("") });
        face = Object.Children.Count > 0 ? Object.Children[0].Find<Seat>() : null;
        dimmed = face?.Object.Add(new Block());
        area = this.AddTapArea();
        area.Pressed += Press;
        area.Released += Release;
        area.Tapped += Tap;
        DressWords();
        ShowState();
    }

    void DressWords()
    {
        foreach (var label in Object.FindAllBelow<Label>())
        {
            if (label.Size == Theme.Body) words.Add(label);
            if (label.Colour == Theme.Ink) label.Coloured(look.Words, look.Outline);
            if (label.Edge == look.Outline && look.Outline.Alpha > 0) edged.Add(label);
            label.ShrinkToFit = true;
        }
    }

    void ShowState()
    {
        pane.Picture = !usable ? Pictures.Of("button-disabled") : area.IsHeld ? Picture("-pressed") : Picture("");
        pane.Reach = look.Reach;
        if (dimmed != null) dimmed.Alpha = usable ? 1 : .8f;
        foreach (var label in edged) label.Edge = usable ? look.Outline : Theme.Greyed;
    }

    Pictures Pictures => Run.Get<Pictures>();
    Picture Picture(string ending) => Pictures.Of(Pictures.Has(look.Picture + ending) ? look.Picture + ending : look.Picture);

    void Press(Finger finger)
    {
        if (!usable) return;
        ShowState();
        Squash.Down(Object);
        if (RepeatsWhileHeld) Begin(RepeatWhileHeld());
    }

    /// <summary>Swells a little under the mouse.</summary>
    protected override void LateFrame()
    {
        bool now = usable && Run.Get<MouseOver>().Area == area;
        if (now == isHovered || area.IsHeld) return;
        isHovered = now;
        Squash.Hover(Object, now);
    }

    IEnumerator<Wait> RepeatWhileHeld()
    {
        while (area.IsHeld && usable)
        {
            Tapped();
            yield return Wait.Seconds(RepeatSeconds);
        }
    }

    void Release(Finger finger)
    {
        isHovered = false;
        ShowState();
        Squash.Up(Object);
    }

    void Tap()
    {
        if (!usable) return;
        PlindoAudio.Play(Sound);
        if (ClicksOnRelease) Tapped();
    }

    public Vector2 Measure(AvailableSpace room)
    {
        var seat = this.Seat();
        float height = seat.Height ??= UsualHeight;
        if (face == null) return new(height);
        face.Offset = new(0, height * (area.IsHeld && usable ? FacePressed : FaceUp));
        foreach (var label in words) label.Resize(height / 2);
        return new(height * 1.5f, height);
    }

    public void Arrange(Vector2 size) { }
}
