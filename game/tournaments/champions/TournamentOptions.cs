using System.ComponentModel;
using Wemble.LiveOps;

namespace Wemble.Tournaments;

/// <summary>The options for the Champions' Contest in the developer's panel.</summary>
[Category("Tournament")]
sealed class TournamentOptions
{
    [Option("The medals that fill the bar of the champions' gifts.")]
    public int GoldMedals { get => TournamentPref.CurrentGoldMedal; set => TournamentPref.CurrentGoldMedal = value; }

    [Option("Marks the champions' contest as running. Before the last level, the map ends it again.")]
    public void Set_Active() => ChampionsPref.IsActive = true;

    [Option("Adds ten cups on this device, without telling the server.")]
    public void Increase_Score() => TournamentPref.CurrentCup += 10;

    [Option("Adds a cup on this device, without telling the server.")]
    public void Increase_Level() => TournamentPref.CurrentCup++;

    [Option("Goes on to the contest's next level.")]
    public void NextContestLevel() => TournamentLevels.GoToNextLevel();

    [Option("Leaves the contest, without a prize.")]
    public void ResetContest() => TournamentLogic.Current.ResetTournamentState();

    [Option("Writes the contest's rules in the server's form.")]
    public void LogContestJson() => Run.Current.Note(TournamentServerConfig.Current.GenerateJson());

    [Option("Sends three cups to the server.")]
    public async Task SendIncreaseSample()
    {
        var answer = await TournamentApi.IncreaseScore(ChampionsPref.CurrentTournamentName, 3);
        if (answer.Data != null)
        {
            TournamentPref.CurrentCup = answer.Data.Score;
            ChampionsPref.CurrentPosition = answer.Data.Position;
        }
        TournamentLogic.Current.HandleIncreaseScoreError(answer.Failure);  // after a success, Failure is null: the last error is cleared
    }
}
