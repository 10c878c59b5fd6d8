using System.ComponentModel;
using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Passes;

sealed class SeasonPassOptions
{
    const string Group = "SeasonPass";

    [Category(Group)] public int Step { get => SeasonPassPref.CurrentStep; set => SeasonPassPref.CurrentStep = value; }
    [Category(Group)] public bool GoldenTicket { get => SeasonPassPref.IsVIP; set => SeasonPassPref.IsVIP = value; }
    [Category(Group)] public void AddTenMedals() => SeasonPassPref.CollectedPoint += 10;
    [Category(Group)] public void EndSeason() => SeasonPassPref.FinishTime = Run.Current.Clock.Utc;
    [Category(Group)] public void Clear() => SeasonPassLogic.Clear();
    [Category(Group), Description("The lessons belong to the season: it is cleared too.")] public void ClearTutorial() => SeasonPassLogic.Clear();
    [Category(Group)] public void Free() => SeasonPassPref.IsVIP = false;
    [Category(Group)] public void IncreaseCurrentPoint() => SeasonPassPref.CurrentPoint++;
    [Category(Group)] public void LogConfiguration() => Run.Current.Note(StoredJson.Write(MainContainer.SeasonPassContainer.SeasonPassConfig));
}
