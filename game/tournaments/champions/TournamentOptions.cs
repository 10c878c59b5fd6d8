using System.ComponentModel;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.LiveOps;

namespace Wemble.Tournaments;

sealed class TournamentOptions
{
    const string Group = "Champions' Contest";

    [Category(Group)] public int GoldMedals { get => TournamentPref.CurrentGoldMedal; set => TournamentPref.CurrentGoldMedal = value; }
    [Category(Group)] public void AddTenCups() => TournamentLogic.Current.IncreaseScore(10);
    [Category(Group)] public void NextLevel() => TournamentLevels.GoToNextLevel();
    [Category(Group)] public void Reset() => TournamentLogic.Current.ResetTournamentState();
    [Category(Group)] public void LogConfiguration() => Run.Current.Note(TournamentServerConfig.Current.GenerateJson());

    /// <summary>Past the upload, to hear the server's own words: the table says them.</summary>
    [Category(Group)] public void SendIncreaseSample() => Run.Current.Watch(SendSample(), "a sample of cups");

    static async Task SendSample()
    {
        var answer = await TournamentApi.IncreaseScore(ChallengePref.CurrentTournamentName, 3);
        if (answer.Data is { } reply) (TournamentPref.CurrentCup, ChallengePref.CurrentPosition) = (reply.Score, reply.Position);
        TournamentLogic.Current.HandleIncreaseScoreError(answer.Failure);
    }
}
