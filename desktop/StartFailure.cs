using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;

namespace Wemble.Desktop;

/// <summary>Tells the player why the game can't start.</summary>
static class StartFailure
{
    // Marks a path as left-to-right. Otherwise its first slash would appear at the end in a Persian text.
    const char LeftToRightMark = '\u200E';

    /// <summary>Shows the reason and waits until the player has closed the message.</summary>
    public static void Show(Exception error, string? language)
    {
        string[] paragraphs = MessageFor(error, language);

        // On Linux the message box of SDL needs the program zenity to show Persian letters. Without it, show the message in our own window.
        bool hasGoodMessageBox = !OperatingSystem.IsLinux() || IsZenityInstalled;
        if (hasGoodMessageBox || !MessageWindow.TryShow(paragraphs)) Window.ShowMessageBox(string.Join("\n\n", paragraphs));
    }

    static bool IsZenityInstalled =>
        (Environment.GetEnvironmentVariable("PATH") ?? "").Split(':').Any(folder => File.Exists(Path.Combine(folder, "zenity")));

    /// <summary>
    /// Returns the message in Persian and in English, because the player's language is stored in the save, which may not be readable. With
    /// the option "--lang en" it is only in English.
    /// </summary>
    static string[] MessageFor(Exception error, string? language)
    {
        using var run = new Run();
        using var here = run.Enter();
        string persian = TextFor(error);  // a new run starts in Persian
        run.Get<Localization>().Language = Localization.WembleEnglish;
        string english = TextFor(error);
        return language == "en" ? [english] : [persian, english];
    }

    static string TextFor(Exception error) => error switch
    {
        NoSaveException save => TextFor(save.Obstacle).Replace("{0}", LeftToRightMark + save.Folder, StringComparison.Ordinal),
        NewerSaveException => LocalizationTerms.Gardens.UpdateFirst,
        _ => LocalizationTerms.Start.NoWindow,
    };

    static string TextFor(SaveObstacle obstacle) => obstacle switch
    {
        SaveObstacle.Taken => LocalizationTerms.Start.Taken,
        SaveObstacle.FullDisk => LocalizationTerms.Start.FullDisk,
        SaveObstacle.NoRights => LocalizationTerms.Start.NoRights,
        _ => LocalizationTerms.Start.NoSave,
    };
}
