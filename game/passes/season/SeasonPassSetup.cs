using Wemble.Inventory;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>Registers the season pass's dialogs, and adds its callbacks to the map, the levels and the shop.</summary>
static class SeasonPassSetup
{
    const FeaturesType ThisFeature = FeaturesType.SeasonPass;

    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;

    public static void Register(Run run)
    {
        RegisterDialogs(run.Get<Templates>());
        run.Get<MaxHeartLogic>().Register(ThisFeature, SeasonHearts.MakeModel);
        run.Get<StartupTasks>().Register(ThisFeature, () => new SeasonPassStartupTaskRunner());

        var map = run.Get<MapSockets>();
        map.SeasonSteps.Add(ThisFeature, () => Pass.SeasonPassConfig.SeasonPassStepInfos.Count);
        map.Built.Add(ThisFeature, AddToMap);
        map.Entered.Add(ThisFeature, CheckSeason);
        map.EndIcons.Add(ThisFeature, SeasonPassIconView.Make);

        // The shop advertises the golden ticket while the player can buy it. NeedToBeConvert says whether that is so.
        var shop = run.Get<ShopSockets>();
        shop.Cards.Add(ThisFeature, () => Pass.NeedToBeConvert ? MakeShopCard() : null);
        shop.HeartCards.Add(ThisFeature, () => Pass.NeedToBeConvert ? PassCard.SeasonHearts(Pass, SeasonPassVipPopup.Open) : null);
        shop.Sellers.Add(ThisFeature, new(GoldenTicket.Seller, GoldenTicket.Settle));

        run.Get<LevelScene>().Built += AddToLevel;
        run.Get<DebugSockets>().Options.Add(ThisFeature, new SeasonPassOptions());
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

    static void AddToMap(SceneObject root)
    {
        root.Add(new MaxHeartIncreaseHandler(ThisFeature));
        root.Add(new StartupTaskRunRequester(ThisFeature));
        root.Add(new MedalsOnMap(Pass, SeasonPassIconView.Name, CanFillBar, SeasonPassMainPopup.Open));

        static bool CanFillBar() => Pass.SeasonPassConfig.GetTrack().CanFillBar(Pass.PlaceOnTrack);
    }

    static void CheckSeason()
    {
        bool hasEnded = SeasonPassLogic.CheckSeasonPassState();
        if (hasEnded) SeasonPassNoticePopup.ShowAfterTheScenes(MetaContainer.MetaGameController!);
    }

    static SeasonPassShopCard MakeShopCard()
    {
        string title = LocalizationTerms.Meta.Pass.GoldenTicket;
        return Parts.Part("season pass", new SeasonPassShopCard(Pass, title, Pass.GuestPictures, SeasonPassVipPopup.Open));
    }

    static void AddToLevel(LevelParts parts)
    {
        // Pass.AddToLevel returns whether the level gives medals.
        CoreContainer.GameLevelController.IsSesonPassActiveAndCanGetReward = Pass.AddToLevel(parts, ThisFeature,
            lossText: () => LocalizationTerms.Core.Popup.LevelLose.SeasonPoints,
            lessonText: () => LocalizationTerms.Core.Pass.Lesson.Medals);

        // In a running season, players can use cards for five more moves after a loss.
        parts.AttemptSockets.AllowsMoveCards.Add(ThisFeature, () => Pass.IsCurrentlyActivated);
        parts.AttemptSockets.MoveCardOffered.Add(ThisFeature, ExplainMoveCard);

        parts.AttemptSockets.PassOffers.Add(ThisFeature, MakeOfferAfterLoss);
    }

    /// <summary>The first time in a season that the player can use a card for five more moves, a spotlight explains it.</summary>
    static void ExplainMoveCard(Component button)
    {
        if (SeasonPassPref.FiveExtraMoveTutorialShown) return;
        var spotlight = Spotlight.Show(button, LocalizationTerms.Core.Pass.Lesson.FiveMoves).Light(button);
        spotlight.Clicked = () => SeasonPassPref.FiveExtraMoveTutorialShown = true;
        TutorialUiItems.FadeInItemsWithAnimation(new(spotlight), onComplete: null);
    }

    /// <summary>
    /// The card beside the lose dialog. If the player has hardly any hearts left, it advertises more hearts, else the gifts.
    /// </summary>
    static Component? MakeOfferAfterLoss()
    {
        if (!Pass.NeedToBeConvert) return null;
        if (MainContainer.MetaInventory.Heart > 1) return PassCard.SeasonGifts(Pass, SeasonPassVipPopup.Open);
        return PassCard.SeasonHearts(Pass, SeasonPassVipPopup.Open);
    }
}
