using Wemble.Inventory;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Passes;

static class SeasonPassSetup
{
    const FeaturesType Me = FeaturesType.SeasonPass;

    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;

    public static void Register(Run run)
    {
        RegisterDialogs(run.Get<Templates>());
        run.Get<MaxHeartLogic>().Register(Me, SeasonHearts.MakeModel);
        run.Get<StartupTasks>().Register(Me, () => new SeasonPassStartupTaskRunner());

        var map = run.Get<MapSockets>();
        map.SeasonSteps.Add(Me, () => Pass.SeasonPassConfig.SeasonPassStepInfos.Count);
        map.Built.Add(Me, JoinMap);
        map.Entered.Add(Me, CheckSeason);
        map.LeftIcons.Add(Me, SeasonPassIconView.Make);

        var shop = run.Get<ShopSockets>();
        shop.Cards.Add(Me, () => Pass.NeedToBeConvert ? Parts.Part("season pass", new SeasonPassShopCard(Pass, LocalizationTerms.Meta.Pass.GoldenTicket, Pass.Guests, SeasonPassVipPopup.Open)) : null);
        shop.HeartCards.Add(Me, () => Pass.NeedToBeConvert ? PassCard.SeasonHearts(Pass, SeasonPassVipPopup.Open) : null);
        shop.Sellers.Add(Me, new(GoldenTicket.Seller, GoldenTicket.Settle));

        run.Get<LevelScene>().Built += JoinLevel;
        run.Get<DebugSockets>().Options.Add(Me, new SeasonPassOptions());
    }

    static void RegisterDialogs(Templates templates)
    {
        templates.Register<SeasonPassMainPopup>(SeasonPassMainPopup.Path);
        templates.Register<SeasonPassVipPopup>(SeasonPassVipPopup.Path);
        templates.Register<SeasonpassIntroPopup>(SeasonpassIntroPopup.Path);
        templates.Register<SeasonPassInfo>(SeasonPassInfo.Path);
        templates.Register<SeasonPassMedalIntro>(SeasonPassMedalIntro.Path);
        templates.Register<SeasonPassFiveExtraMoveInfo>(SeasonPassFiveExtraMoveInfo.Path);
        templates.Register<SeasonPassNoticePopup>(SeasonPassNoticePopup.Path);
    }

    static void JoinMap(SceneObject root)
    {
        root.Add(new MaxHeartIncreaseHandler(Me));
        root.Add(new StartupTaskRunRequester(Me));
        root.Add(new MedalsOnMap(Pass, SeasonPassIconView.Name, () => Pass.SeasonPassConfig.GetTrack().FillsBar(Pass.Place), SeasonPassMainPopup.Open));
    }

    static void CheckSeason()
    {
        if (SeasonPassLogic.CheckSeasonPassState()) SeasonPassNoticePopup.ShowAfterTheScenes(MetaContainer.MetaGameController!);
    }

    static void JoinLevel(LevelParts parts)
    {
        CoreContainer.GameLevelController.IsSesonPassActiveAndCanGetReward =
            Pass.Join(parts, Me, () => LocalizationTerms.Core.Popup.LevelLose.SeasonPoints, () => LocalizationTerms.Core.Pass.Lesson.Medals);
        parts.Stakes.TakesMoveCards.Add(Me, () => Pass.IsCurrentlyActivated);
        parts.Stakes.MoveCardOffered.Add(Me, ExplainMoveCard);
        parts.Stakes.LoseCards.Add(Me, () => !Pass.NeedToBeConvert ? null
            : MainContainer.MetaInventory.Heart > 1 ? PassCard.SeasonGifts(Pass, SeasonPassVipPopup.Open) : PassCard.SeasonHearts(Pass, SeasonPassVipPopup.Open));
    }

    static void ExplainMoveCard(Component button)
    {
        if (SeasonPassPref.FiveExtraMoveTutorialShown) return;
        var light = Spotlight.Show(button, LocalizationTerms.Core.Pass.Lesson.FiveMoves).Light(button);
        light.Clicked = () => SeasonPassPref.FiveExtraMoveTutorialShown = true;
        TutorialUiItems.FadeInItemsWithAnimation(new(light), null);
    }
}
