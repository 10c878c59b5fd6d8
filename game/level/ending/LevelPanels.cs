namespace Wemble.Level;

/// <summary>Makes room for the dialogs at the end of a level, and shows the panels again if the player continues.</summary>
static class LevelPanels
{
    const double Seconds = .3;

    /// <summary>Closes what the player has opened, because it makes no sense after the end of the level.</summary>
    public static void CloseSettingsAndDialogs(this LevelParts parts)
    {
        parts.Root.FindBelow<LevelSettings>()?.ClosePanel();
        MainContainer.PopupManager.RemoveAllDialogs();
    }

    /// <summary>Fades the panels around the board, and the character beside it, in or out.</summary>
    public static void ShowHud(this LevelParts parts, bool isVisible)
    {
        double goal = isVisible ? 1 : 0;
        foreach (var view in new View?[] { parts.Root.FindBelow<LevelHud>(), parts.Root.FindBelow<CharacterView>() })
        {
            var canvas = view?.Object.FindAbove<Canvas>();
            if (canvas == null) continue;
            canvas.Object.Animate(read: () => canvas.Alpha, write: alpha => canvas.Alpha = (float)alpha, goal, Seconds);
        }
    }
}
