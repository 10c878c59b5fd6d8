using System.Numerics;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Map;

/// <summary>
/// A speech bubble over a character or an object of the map. When the camera moves away, the bubble shrinks less than the map, so that it
/// stays readable.
/// </summary>
[Order(100)]  // runs after the camera has moved
public sealed class BubbleDialogItem(string message, SceneObject speaker, Camera? camera) : Component
{
    /// <summary>The bubble is drawn over the whole map, but under the dialogs.</summary>
    const int Layer = 8;
    const float FontSize = 32, MaxLineWidth = 520;

    /// <summary>How much of the tail is visible below the body, which covers the upper part.</summary>
    const float VisibleTailHeight = 28;

    /// <summary>The tail stays at least this far from the corners of the body.</summary>
    const float TailMargin = 50;

    /// <summary>On each side of the screen, at least this width is kept free for the map's icons, even if they need less.</summary>
    const float MinIconsWidth = 190;
    const float GapBesideIcons = 16;

    /// <summary>With this bubble scale and this camera size, the bubble has the same size as other parts of the interface.</summary>
    const float NormalBubbleScale = .4f, NormalCameraSize = 3.6f;
    const double OpenSeconds = .5, CloseSeconds = .1;

    static Vector2 Padding => new(34, 22);
    static Vector2 MinBodySize => new(130, 100);

    /// <summary>The body and the tail. They grow and shrink together when the bubble opens and closes.</summary>
    SceneObject balloon = null!;

    /// <summary>The part with the text.</summary>
    SceneObject body = null!;
    Vector2 bodySize;

    /// <summary>The scale of the balloon when it is fully open.</summary>
    float openScale = 1;
    bool isClosing;

    public string Message => message;

    /// <summary>Opens a bubble on the current map. It closes by itself when the speaker's object is removed.</summary>
    public static BubbleDialogItem Open(string message, SceneObject speaker, float bubbleScale)
    {
        var stage = speaker.Run.Get<MapStage>();
        var bubble = new SceneObject("bubble", stage.Root!).Add(new BubbleDialogItem(message, speaker, stage.Camera));
        bubble.OpenBubble(bubbleScale);
        return bubble;
    }

    protected override void Created()
    {
        Object.Add(new Block { Layer = Layer, PixelsPerUnit = 1 });
        balloon = new("balloon", Object);
        body = new("body", balloon);
        var pictures = Run.Get<Pictures>();
        var background = body.Add(new Sprite(pictures.Of("speech-bubble")));

        // The words stand 4 pixels higher than the middle, because the lower edge of the picture is a shadow.
        var label = new SceneObject("words", body) { Position = new(0, 4, 0) }
            .Add(new Label { Text = message, Size = FontSize, Face = Face.Speech, Colour = Theme.Ink, Side = Side.Middle });
        BreakIntoLines(label);
        bodySize = Vector2.Max(label.TextSize + 2 * Padding, MinBodySize);
        background.Size = bodySize;
        body.Position = new(0, VisibleTailHeight + bodySize.Y / 2, 0);

        // The lower end of the tail stands at the speaker's place.
        var lowerEnd = new Vector2(.5f, 1);  // counted from the upper left corner of the picture
        new SceneObject("tail", balloon).Add(new Sprite(pictures.Of("speech-tail-down")) { Pivot = lowerEnd });
        FollowSpeaker();
    }

    /// <summary>Breaks a long text into lines of similar length, so that the last line isn't a single word.</summary>
    static void BreakIntoLines(Label label)
    {
        float textWidth = label.TextSize.X;
        if (textWidth <= MaxLineWidth) return;
        int lineCount = (int)MathF.Ceiling(textWidth / MaxLineWidth);
        label.Width = textWidth / lineCount;
        while (label.LineCount > lineCount && label.Width < textWidth) label.Width += 20;
    }

    public void OpenBubble(float bubbleScale)
    {
        openScale = bubbleScale / NormalBubbleScale;
        balloon.Scale = new(0, 0, 1);
        balloon.ScaleTo(openScale, OpenSeconds).With(Ease.OutBounce);
    }

    public void CloseBubble()
    {
        if (isClosing) return;
        isClosing = true;
        balloon.StopMotion();
        balloon.ScaleTo(0, CloseSeconds).With(Ease.OutBounce);
        Object.Later(CloseSeconds + .01, Object.Destroy);  // just after the animation has ended
    }

    protected override void LateFrame()
    {
        bool isSpeakerGone = speaker.IsGone || speaker.FindAbove<HostEngineContainer>() is { HasDisappeared: true };
        if (isSpeakerGone) CloseBubble();
        else FollowSpeaker();
    }

    void FollowSpeaker()
    {
        Object.WorldPosition = speaker.WorldPosition;
        if (camera.OrNullIfGone() == null) return;
        Object.Rotation = camera!.Object.Rotation;
        float unitsPerPixel = Math.Min(camera.ViewSize.Y / Theme.ScreenHeight, camera.ViewSize.X / Theme.ScreenWidth);

        // unitsPerPixel alone would keep the bubble's size on the screen. When the camera zooms out, the bubble shrinks a little.
        float zoomFactor = MathF.Pow(NormalCameraSize / camera.Size, .3f);
        Object.Scale = new(unitsPerPixel * zoomFactor);
        body.Position = body.Position with { X = OffsetToAvoidIcons(camera) };
    }

    /// <summary>
    /// Moves the bubble's body sideways so that it doesn't cover the map's icons. The tail stays over the speaker, so the body moves only
    /// as far as it still touches the tail.
    /// </summary>
    /// <returns>The body's offset in the bubble's own pixels.</returns>
    float OffsetToAvoidIcons(Camera mapCamera)
    {
        if (MetaContainer.MetaHudPanel is not { IsShown: true } icons) return 0;
        var screen = Run.Get<Screen>().Size;
        float interfaceScale = Math.Min(screen.X / Theme.ScreenWidth, screen.Y / Theme.ScreenHeight);
        float iconsWidth = Math.Max(MinIconsWidth, icons.IconsReach + GapBesideIcons) * interfaceScale;
        float mapUnitsPerBubblePixel = Object.Scale.Y * openScale;
        float screenHeightInMapUnits = mapCamera.ViewSize.Y;
        float screenPixelsPerBubblePixel = mapUnitsPerBubblePixel * screen.Y / screenHeightInMapUnits;

        // Find the place nearest to the speaker where the body doesn't cover the icons. An x of 0 is the middle of the screen.
        float speakerX = mapCamera.ToPixel(speaker.WorldPosition).X - screen.X / 2;
        float halfBodyWidth = bodySize.X / 2 * screenPixelsPerBubblePixel;
        float maxBodyX = Math.Max(0, screen.X / 2 - iconsWidth - halfBodyWidth);
        float bodyX = Math.Clamp(speakerX, -maxBodyX, maxBodyX);

        float offset = (bodyX - speakerX) / screenPixelsPerBubblePixel;
        float maxOffset = bodySize.X / 2 - TailMargin;  // farther away, the body wouldn't touch the tail
        return Math.Clamp(offset, -maxOffset, maxOffset);
    }
}
