using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>What the season's screens all say.</summary>
static class SeasonWords
{
    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;

    public static string Name => ServerWords.TermOrWords(Pass.Look.NameTerm);

    public static Component Timer(Action? timeUp = null) => ClockStrip(Countdown(() => Pass.TimeLeft, timeUp));

    /// <summary>From one picture to the next, the way of reading.</summary>
    public static Component Arrow(float size) => Icon(Run.Current.Get<Reading>().RightToLeft ? "hint-arrow-left" : "hint-arrow-right", size);
}
