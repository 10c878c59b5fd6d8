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
        parts.Stakes.Begun.Add(Me, () => asked.IsMiniSesonPassActiveAndCanGetReward |= pass.IsCurrentlyActivated);
        pass.Join(parts.Stakes, Me, () => asked.IsMiniSesonPassActiveAndCanGetReward, () => LocalizationTerms.Core.Popup.LevelLose.MiniSeasonPoints);
        parts.Stakes.LoseCards.Add(Me, () => pass.NeedToBeConvert ? PassCard.MiniSeasonHearts() : null);
    }
}
