using Wemble.Online;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>What the season's screens all say.</summary>
static class SeasonWords
{
    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;

    public static string Name => ServerWords.TermOrWords(Pass.Look.NameTerm);

    public static Component Timer(Action? timeUp = null) => ClockStrip(Countdown(() => Pass.TimeLeft, timeUp));
}
