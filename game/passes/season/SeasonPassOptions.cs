using System.ComponentModel;

namespace Wemble.Passes;

/// <summary>The options for the season pass in the developer's panel.</summary>
[Category("SeasonPass")]
sealed class SeasonPassOptions
{
    [Option("The step that the player has reached.")]
    public int SeasonStep { get => SeasonPassPref.CurrentStep; set => SeasonPassPref.CurrentStep = Math.Max(0, value); }

    [Option("Forgets this season: steps, ticket, claims and lessons.")]
    public void Clear() => SeasonPassLogic.Clear();

    [Option("Shows the season's tutorials again. This also forgets the player's progress in the season.")]
    public void ClearTutorial() => SeasonPassLogic.Clear();

    [Option("Takes the golden ticket away.")]
    public void Free() => SeasonPassPref.IsVIP = false;

    [Option("Gives the golden ticket, unpaid.")]
    public void GiveGoldenTicket() => SeasonPassPref.IsVIP = true;

    [Option("Adds a medal to the bar.")]
    public void IncreaseCurrentPoint() => SeasonPassPref.CurrentPoint++;

    [Option("Collects a medal, which the bar shows when the dialog opens.")]
    public void IncreaseCollectedPoint() => SeasonPassPref.CollectedPoint++;

    [Option("Collects ten medals, which the bar shows when the dialog opens.")]
    public void AddTenCollectedPoint() => SeasonPassPref.CollectedPoint += 10;

    [Option("Ends the season's time. The season ends when the player enters the map the next time.")]
    public void EndSeason() => SeasonPassLogic.CutShort();

    [Option("Writes the season in the server's form.")]
    public void LogSeasonJson() => Run.Current.Note(StoredJson.Write(MainContainer.SeasonPassContainer.SeasonPassConfig));
}
