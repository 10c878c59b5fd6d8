using Wemble.Host;
using Wemble.Ui;

namespace Wemble.Desktop;

/// <summary>Why the game doesn't start, as its player hears it.</summary>
static class Trouble
{
    /// <param name="language">Null: the one that he chose lies in a save that may be out of reach, so he gets both.</param>
    public static string InPlayersWords(Exception why, string? language)
    {
        using var run = new Run();
        using var here = run.Enter();
        string In(string language)
        {
            run.Get<Localization>().Language = language;
            return Words(why);
        }
        return language switch
        {
            "fa" => In(Localization.WemblePersian),
            "en" => In(Localization.WembleEnglish),
            _ => $"{In(Localization.WemblePersian)}\n\n{In(Localization.WembleEnglish)}",
        };
    }

    static string Words(Exception why) => why switch
    {
        NoSaveException { IsTaken: true } => LocalizationTerms.Start.Taken,
        NoSaveException save => LocalizationTerms.Start.NoSave.Replace("{0}", save.Folder, StringComparison.Ordinal),
        _ => LocalizationTerms.Start.NoWindow,
    };
}
