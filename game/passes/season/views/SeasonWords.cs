using Wemble.Online;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>The name and the remaining time of the season, as all its screens show them.</summary>
static class SeasonWords
{
    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;

    public static string Name => ServerWords.TranslateIfTerm(Pass.Look.NameTerm);

    public static Component Timer() => ClockStrip(Countdown(() => Pass.TimeLeft));
}
