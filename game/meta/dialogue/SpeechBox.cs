using System.Numerics;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>The framed plate on which a line of the story stands, with a tail and a name on the side of whoever speaks.</summary>
sealed class SpeechBox : Component
{
    const float Width = 1000, Height = 240, TextSize = 46, TextWidth = 860, TextHeight = 172, NameSize = 42;

    Voice left = null!, right = null!;
    Sprite arrow = null!;
    SceneObject onward = null!;
    Block block = null!;
    float bounce = 1;

    sealed record Voice(int Side, Sprite Tail, Sprite Plate, Label Name, Label Words);

    /// <summary>The gold arrow shows that the player may go on.</summary>
    public bool Invites { set => onward.Active = value; }

    protected override void Created()
    {
        block = Object.Add(new Block { Order = 5 });
        Draw("dialogue-box", Object, 0, 0).Size = new(Width, Height);
        (left, right) = (MakeVoice(-1, "dialogue-tail-left"), MakeVoice(1, "dialogue-tail-right"));
        var button = Draw("button-gold", Object, 0, 0);
        onward = button.Object;
        (button.Size, onward.Scale) = (new(112, 120), new(.6f, .6f, 1));
        arrow = Draw("icon-next", onward, 0, 7);
        arrow.Size = new(74, 74);
    }

    Voice MakeVoice(int side, string tail)
    {
        var plate = Draw("dialogue-name", Object, side * 260, 118);
        var name = new SceneObject("name", plate.Object) { Position = new(0, 4, 0) }.Add(new Label());
        var words = new SceneObject("words", Object).Add(new Label { Face = Face.Speech, Size = TextSize, Colour = Theme.Ink });
        return new(side, Draw(tail, Object, side * 512, 14), plate, name.Sized(NameSize).Coloured(Theme.CreamWhite, ButtonLook.Danger.Outline), words);
    }

    Sprite Draw(string picture, SceneObject under, float x, float y) =>
        new SceneObject(picture, under) { Position = new(x, y, 0) }.Add(new Sprite(Run.Get<Pictures>().Of(picture)) { Pivot = new(.5f) });

    /// <summary>Null: that side is silent. Two who say the same share the line; else each has one half.</summary>
    public void Say(SpokenLine? fromLeft, SpokenLine? fromRight)
    {
        bool halves = fromLeft != null && fromRight != null && fromLeft.Words != fromRight.Words;
        Say(left, fromLeft, halves);
        Say(right, fromRight, halves);
        if (fromLeft != null && !halves) right.Words.Text = "";
        Object.StopMotion();
        Object.Value(.97, 1, .2, v => bounce = (float)v).With(Ease.OutBack, overshoot: 4);
    }

    void Say(Voice voice, SpokenLine? line, bool half)
    {
        voice.Tail.On = line != null;
        voice.Plate.Object.Active = line is { Speaker.Length: > 0 };
        voice.Words.Text = line?.Words ?? "";
        if (line == null) return;
        SetName(voice, line.Speaker);
        float room = half ? TextWidth / 2 - 24 : TextWidth, middle = half ? voice.Side * (TextWidth / 4 + 12) : 0;
        SetWords(voice.Words, room);
        if (voice.Words.Side == Side.Left) middle += (room - voice.Words.TextSize.X) / 2;
        voice.Words.Object.Position = new(middle, 2, 0);
        voice.Words.Object.StopMotion();
        voice.Words.Object.Value(0, 1, .14, v => voice.Words.Alpha = (float)v);
    }

    /// <summary>The plate grows with the name, away from the corner.</summary>
    static void SetName(Voice voice, string name)
    {
        const float Ends = 130, Longest = 290;
        var label = voice.Name;
        (label.Text, label.Width, label.ShrinkToFit) = (name, Longest, true);
        float width = Math.Max(280, label.TextSize.X + Ends);
        voice.Plate.Size = new(width, 76);
        voice.Plate.Object.Position = new(voice.Side * (420 - width / 2), 118, 0);
    }

    /// <summary>Words stand in the middle; the rows of a longer English line begin below each other. None is ever cut.</summary>
    static void SetWords(Label label, float room)
    {
        (label.Width, label.Height, label.ShrinkToFit, label.Side) = (0, 0, false, Side.Middle);
        if (label.TextSize.X <= room) return;
        (label.Width, label.Height, label.ShrinkToFit) = (room, TextHeight, true);
        if (TranslationUtil.IsEnglish()) label.Side = Side.Left;
    }

    /// <param name="presence">0 is away, 1 there.</param>
    public void Place(float presence)
    {
        float size = (.86f + .14f * (float)Ease.OutBack.Apply(presence)) * bounce, reading = TranslationUtil.IsRTL() ? -1 : 1;
        block.Alpha = Math.Min(1, presence * 1.6f);
        Object.Scale = new(size, size, 1);
        Object.Position = new(0, 150 - (1 - presence) * 50, 0);
        onward.Position = new(reading * (360 + 5 * MathF.Sin((float)Clock.Time * 5)), -100, 0);
        arrow.Object.Scale = new Vector3(reading, 1, 1);
    }
}

/// <summary>What one side says, ready to be read.</summary>
sealed record SpokenLine(string Speaker, string Words);
