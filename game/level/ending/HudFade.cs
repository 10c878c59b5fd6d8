using Wemble.Host;

namespace Wemble.Level;

/// <summary>The panels around the board make room for the dialogs at a level's end.</summary>
static class HudFade
{
    const double Seconds = .3;

    public static void ShowHud(this LevelParts parts, bool isSeen)
    {
        if (parts.Root.FindBelow<LevelHud>()?.Object.FindAbove<Canvas>() is not { } canvas) return;
        canvas.Object.Value(() => canvas.Fade, fade => canvas.Fade = (float)fade, isSeen ? 1 : 0, Seconds);
    }
}
