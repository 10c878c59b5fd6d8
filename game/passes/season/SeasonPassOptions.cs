using System.ComponentModel;
using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Passes;

sealed class SeasonPassOptions
{
    const string Group = "Season Pass";

    [Category(Group)] public int Step { get => SeasonPassPref.CurrentStep; set => SeasonPassPref.CurrentStep = value; }
    [Category(Group)] public bool GoldenTicket { get => SeasonPassPref.IsVIP; set => SeasonPassPref.IsVIP = value; }
    [Category(Group)] public void AddTenMedals() => SeasonPassPref.CollectedPoint += 10;
    [Category(Group)] public void EndSeason() => SeasonPassPref.FinishTime = Run.Current.Clock.Utc;
    [Category(Group)] public void ClearFull() => SeasonPassLogic.Clear();
    [Category(Group)] public void LogConfiguration() => Run.Current.Note(StoredJson.Write(MainContainer.SeasonPassContainer.SeasonPassConfig));
}
