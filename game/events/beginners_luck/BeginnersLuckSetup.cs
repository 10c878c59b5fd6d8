using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Events;

static class BeginnersLuckSetup
{
    const FeaturesType Me = FeaturesType.BeginnersLuck;

    public static void Register(Run run) => run.Get<LevelScene>().Built += JoinLevel;

    static void JoinLevel(LevelParts parts)
    {
        var luck = Run.Current.Get<BeginnersLuckLogic>();
        parts.Stakes.Begun.Add(Me, () => luck.OnLevelStart(LevelIndex()));
        parts.Stakes.Won.Add(Me, () => luck.OnWin(LevelIndex()));
        parts.Stakes.GivenUp.Add(Me, luck.OnLevelLose);
        parts.Stakes.LoseNotices.Add(Me, () => luck.MedalsAtStake == 0 ? null
            : LoseNotice.Times(LocalizationTerms.Core.Popup.LevelLose.BeginnersLuck, Run.Current.Get<Pictures>().Of("medal"), luck.MedalsAtStake) with { Stays = true });

        int LevelIndex() => parts.Level.IsTournamentMode() ? TournamentPref.CurrentLevel : parts.Level.CurrentLevelData.LevelNumber;
    }
}
