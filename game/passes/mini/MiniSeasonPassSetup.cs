using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Passes;

static class MiniSeasonPassSetup
{
    const FeaturesType Me = FeaturesType.MiniSeasonPass;

    public static void Register(Run run) => run.Get<LevelScene>().Built += JoinLevel;

    static void JoinLevel(LevelParts parts)
    {
        var asked = CoreContainer.GameLevelController;
        var pass = MainContainer.MiniSeasonPassContainer;
        asked.IsMiniSesonPassActiveAndCanGetReward =
            pass.Join(parts, Me, () => LocalizationTerms.Core.Popup.LevelLose.MiniSeasonPoints, () => LocalizationTerms.Core.Pass.Lesson.MiniMedals);
        parts.Stakes.LoseCards.Add(Me, () => pass.NeedToBeConvert ? PassCard.MiniSeasonHearts(pass, () => { }) : null);
    }
}
