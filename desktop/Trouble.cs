using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;

namespace Wemble.Desktop;

/// <summary>Why the game doesn't start, as its player hears it.</summary>
static class Trouble
{
    const char ReadsFromLeft = '\u200E';  // or a path's first stroke would stand at its end

    /// <summary>Waits until the player has read it.</summary>
    public static void Tell(Exception why, string? language)
    {
        string[] paragraphs = InPlayersWords(why, language);
        if (!OperatingSystem.IsLinux() || HasDialogProgram || !MessageWindow.TryShow(paragraphs)) Window.Tell(string.Join("\n\n", paragraphs));
    }

    /// <summary>The one that the window's library asks first.</summary>
    static bool HasDialogProgram => (Environment.GetEnvironmentVariable("PATH") ?? "").Split(':').Any(folder => File.Exists(Path.Combine(folder, "zenity")));

    /// <summary>English stands below the Persian unless only that is wanted: the language that was chosen lies in a save that may be out of reach.</summary>
    static string[] InPlayersWords(Exception why, string? language)
    {
        using var run = new Run();
        using var here = run.Enter();
        string persian = Words(why);
        run.Get<Localization>().Language = Localization.WembleEnglish;
        return language == "en" ? [Words(why)] : [persian, Words(why)];
    }

    static string Words(Exception why) => why switch
    {
        NoSaveException { Obstacle: SaveObstacle.Taken } => LocalizationTerms.Start.Taken,
        NoSaveException save => (save.Obstacle switch
        {
            SaveObstacle.FullDisk => LocalizationTerms.Start.FullDisk,
            SaveObstacle.NoRights => LocalizationTerms.Start.NoRights,
            _ => LocalizationTerms.Start.NoSave,
        }).Replace("{0}", ReadsFromLeft + save.Folder, StringComparison.Ordinal),
        NewerSaveException => LocalizationTerms.Gardens.UpdateFirst,
        _ => LocalizationTerms.Start.NoWindow,
    };
}
