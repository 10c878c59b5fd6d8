using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;
using Wemble.Shop;

namespace Wemble.Passes;

static class SeasonPassSetup
{
    const FeaturesType Me = FeaturesType.SeasonPass;

    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;

    public static void Register(Run run)
    {
        run.Get<ShopSockets>().HeartCards.Add(Me, () => Pass.NeedToBeConvert ? PassCard.SeasonHearts(Pass, () => { }) : null);
        run.Get<LevelScene>().Built += JoinLevel;
    }

    static void JoinLevel(LevelParts parts)
    {
        var asked = CoreContainer.GameLevelController;
        asked.IsSesonPassActiveAndCanGetReward =
            Pass.Join(parts, Me, () => LocalizationTerms.Core.Popup.LevelLose.SeasonPoints, () => LocalizationTerms.Core.Pass.Lesson.Medals);
        parts.Stakes.TakesMoveCards.Add(Me, () => Pass.IsCurrentlyActivated);
        parts.Stakes.LoseCards.Add(Me, () =>
            !Pass.NeedToBeConvert ? null : MainContainer.MetaInventory.Heart > 1 ? PassCard.SeasonGifts(Pass, () => { }) : PassCard.SeasonHearts(Pass, () => { }));
    }
}
