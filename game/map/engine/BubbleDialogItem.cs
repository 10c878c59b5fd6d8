using System.Numerics;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Map;

/// <summary>Words over somebody's head. They shrink far less than the map when the camera backs away.</summary>
[Order(100)]  // after the camera has moved
public sealed class BubbleDialogItem(string message, SceneObject speaker, Camera? camera) : Component
{
    /// <summary>Over all of the map, under the screens.</summary>
    const int Layer = 8;
    const float WordSize = 32, WidestLine = 520, TailHeight = 26, TailRoom = 50;

    /// <summary>What the map's icons take at either side of the screen.</summary>
    const float IconsWidth = 190;

    /// <summary>At this scale and this size of the camera, a pixel of the bubble is one of the screens.</summary>
    const float PlainScale = .4f, NearSize = 3.6f;
    const double OpenSeconds = .5, CloseSeconds = .1;

    static Vector2 Padding => new(34, 22);

    SceneObject balloon = null!, body = null!;
    Vector2 size;
    bool isClosing;

    public string Message => message;

    /// <summary>On the map that is open.</summary>
    public static BubbleDialogItem Open(string words, SceneObject over, float bubbleScale = PlainScale)
    {
        var stage = over.Run.Get<MapStage>();
        var bubble = new SceneObject("bubble", stage.Root!).Add(new BubbleDialogItem(words, over, stage.Camera));
        bubble.OpenBubble(bubbleScale);
        return bubble;
    }

    protected override void Created()
    {
        Object.Add(new Block { Layer = Layer, PixelsPerUnit = 1 });
        balloon = new("balloon", Object);
        body = new("body", balloon);
        var pictures = Run.Get<Pictures>();
        var plate = body.Add(new Sprite(pictures.Of("speech-bubble")));
        var words = new SceneObject("words", body) { Position = new(0, 4, 0) }
            .Add(new Label { Text = message, Size = WordSize, Face = Face.Speech, Colour = Theme.Ink, Side = Side.Middle });
        Break(words);
        size = Vector2.Max(words.TextSize + 2 * Padding, new(130, 100));
        plate.Size = size;
        body.Position = new(0, TailHeight + size.Y / 2 + 2, 0);
        new SceneObject("tail", balloon).Add(new Sprite(pictures.Of("speech-tail-down")) { Pivot = new(.5f, 1) });
        Follow();
    }

    /// <summary>Into lines of about one length: a last word alone looks lost.</summary>
    static void Break(Label words)
    {
        float length = words.TextSize.X;
        if (length <= WidestLine) return;
        int lines = (int)MathF.Ceiling(length / WidestLine);
        for (words.Width = length / lines; words.LineCount > lines && words.Width < length;) words.Width += 20;
    }

    public void OpenBubble(float bubbleScale)
    {
        balloon.Scale = new(0, 0, 1);
        balloon.ScaleTo(bubbleScale / PlainScale, OpenSeconds).With(Ease.OutBounce);
    }

    public void CloseBubble()
    {
        if (isClosing) return;
        isClosing = true;
        balloon.StopMotion();
        balloon.ScaleTo(0, CloseSeconds).With(Ease.OutBounce);
        Object.Later(CloseSeconds + .01, Object.Destroy);
    }

    protected override void LateFrame()
    {
        if (speaker.IsGone || speaker.FindAbove<HostEngineContainer>() is { HasLeft: true }) CloseBubble();
        else Follow();
    }

    void Follow()
    {
        Object.WorldPosition = speaker.WorldPosition;
        if (camera.OrNullIfGone() == null) return;
        Object.Rotation = camera!.Object.Rotation;
        Object.Scale = new(Math.Min(camera.View.Y / Theme.ScreenHeight, camera.View.X / Theme.ScreenWidth) * MathF.Pow(NearSize / camera.Size, .3f));
        body.Position = body.Position with { X = Aside(camera) };
    }

    /// <summary>The balloon gives way to the map's icons, as far as its tail allows.</summary>
    float Aside(Camera eye)
    {
        if (MetaContainer.MetaHudPanel is not { IsShown: true }) return 0;
        var screen = Run.Get<Screen>().Size;
        float scale = Object.Scale.X * screen.Y / eye.View.Y, icons = IconsWidth * Math.Min(screen.X / Theme.ScreenWidth, screen.Y / Theme.ScreenHeight);
        float at = eye.ToPixel(speaker.WorldPosition).X - screen.X / 2, room = Math.Max(0, screen.X / 2 - icons - size.X / 2 * scale), most = size.X / 2 - TailRoom;
        return Math.Clamp((Math.Clamp(at, -room, room) - at) / scale, -most, most);
    }
}
