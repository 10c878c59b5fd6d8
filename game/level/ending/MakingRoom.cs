namespace Wemble.Level;

/// <summary>The panels around the board make room for the dialogs at a level's end.</summary>
static class MakingRoom
{
    const double Seconds = .3;

    /// <summary>What the player has opened while the last tiles fell: a question about leaving has no meaning any more.</summary>
    public static void ClosePanels(this LevelParts parts)
    {
        parts.Root.FindBelow<LevelSettings>()?.ClosePanel();
        MainContainer.PopupManager.RemoveAllDialogs();
    }

    public static void ShowHud(this LevelParts parts, bool isSeen)
    {
        foreach (var part in new View?[] { parts.Root.FindBelow<LevelHud>(), parts.Root.FindBelow<GirlsCorner>() })
            if (part?.Object.FindAbove<Canvas>() is { } canvas) canvas.Object.Value(() => canvas.Alpha, fade => canvas.Alpha = (float)fade, isSeen ? 1 : 0, Seconds);
    }
}
