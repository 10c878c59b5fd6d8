using System.ComponentModel;

namespace Wemble.Passes;

[Category("SeasonPass")]
sealed class SeasonPassOptions
{
    [Option("The step that the player has reached.")]
    public int SeasonStep { get => SeasonPassPref.CurrentStep; set => SeasonPassPref.CurrentStep = Math.Max(0, value); }

    [Option("Forgets this season: steps, ticket, claims and lessons.")]
    public void Clear() => SeasonPassLogic.Clear();

    [Option("Its lessons come again. They belong to the season, which is forgotten with them.")]
    public void ClearTutorial() => SeasonPassLogic.Clear();

    [Option("Takes the golden ticket away.")]
    public void Free() => SeasonPassPref.IsVIP = false;

    [Option("Gives the golden ticket, unpaid.")]
    public void GiveGoldenTicket() => SeasonPassPref.IsVIP = true;

    [Option("One medal more on the bar.")]
    public void IncreaseCurrentPoint() => SeasonPassPref.CurrentPoint++;

    [Option("One medal more waits to go onto the bar.")]
    public void IncreaseCollectedPoint() => SeasonPassPref.CollectedPoint++;

    [Option("Ten medals more wait to go onto the bar.")]
    public void AddTenCollectedPoint() => SeasonPassPref.CollectedPoint += 10;

    [Option("The season's time is up: the next entry of the map settles it.")]
    public void EndSeason() => SeasonPassLogic.CutShort();

    [Option("Writes the season in the server's form.")]
    public void LogSeasonJson() => Run.Current.Note(StoredJson.Write(MainContainer.SeasonPassContainer.SeasonPassConfig));
}
