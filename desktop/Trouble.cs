using Wemble.Host;
using Wemble.Ui;

namespace Wemble.Desktop;

/// <summary>Why the game doesn't start, as its player hears it.</summary>
static class Trouble
{
    /// <summary>
    /// English stands below the Persian unless only that is wanted: the language that was chosen lies in a save that may be out of reach,
    /// and the plainest of Linux's boxes can't join Persian letters.
    /// </summary>
    public static string InPlayersWords(Exception why, string? language)
    {
        using var run = new Run();
        using var here = run.Enter();
        string persian = Words(why);
        run.Get<Localization>().Language = Localization.WembleEnglish;
        return language == "en" ? Words(why) : $"{persian}\n\n{Words(why)}";
    }

    static string Words(Exception why) => why switch
    {
        NoSaveException { IsTaken: true } => LocalizationTerms.Start.Taken,
        NoSaveException save => LocalizationTerms.Start.NoSave.Replace("{0}", save.Folder, StringComparison.Ordinal),
        _ => LocalizationTerms.Start.NoWindow,
    };
}
