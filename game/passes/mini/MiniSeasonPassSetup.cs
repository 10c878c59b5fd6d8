using Wemble.Inventory;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Shop;
using static Wemble.Host.Parts;

namespace Wemble.Passes;

/// <summary>Registers the mini pass's dialogs, and adds its callbacks to the map, the levels and the shop.</summary>
static class MiniSeasonPassSetup
{
    const FeaturesType ThisFeature = FeaturesType.MiniSeasonPass;
    const string IconName = "mini pass";

    static MiniSeasonPassContainer Pass => MainContainer.MiniSeasonPassContainer;

    public static void Register(Run run)
    {
        var templates = run.Get<Templates>();
        templates.Register<MiniSeasonPassMainPopup>(MiniSeasonPassMainPopup.Path);
        templates.Register<MiniSeasonPassIntroPopup>(MiniSeasonPassIntroPopup.Path);
        templates.Register<MiniSeasonPassInfoPopup>(MiniSeasonPassInfoPopup.Path);
        templates.Register<MiniSeasonPassClaimPopup>(MiniSeasonPassClaimPopup.Path);
        templates.Register<MiniSeasonPassPremiumPopup>(MiniSeasonPassPremiumPopup.Path);
        run.Get<MaxHeartLogic>().Register(ThisFeature, () => Pass.Controller.MakeHeartBonus());
        run.Get<MapSockets>().Built.Add(ThisFeature, AddToMap);
        run.Get<MapSockets>().EndIcons.Add(ThisFeature, () => MakeIcon(Pass));
        run.Get<ShopSockets>().Sellers.Add(ThisFeature, new(MiniSeasonPassController.Seller, sale => Pass.Controller.Settle(sale)));

        // NeedToBeConvert: the player can still buy the premium track.
        run.Get<ShopSockets>().Cards.Add(ThisFeature, () => Pass.NeedToBeConvert ? MakeShopCard() : null);
        run.Get<LevelScene>().Built += AddToLevel;
        run.Get<CloudSockets>().Parts.Add(ThisFeature, marshals => marshals.Register(new MiniSeasonPassDataMarshal()));
        run.Get<DebugSockets>().Options.Add(ThisFeature, new MiniSeasonPassOptions());
    }

    static void AddToMap(SceneObject root)
    {
        Pass.EnterMap();
        root.Add(new MaxHeartIncreaseHandler(ThisFeature));
        root.Add(new MiniPassOnMap(Pass));
        root.Add(new MedalsOnMap(Pass, IconName, Pass.Controller.CanFillBar, MiniSeasonPassMainPopup.Open));
    }

    static MapIcon MakeIcon(MiniSeasonPassContainer pass) =>
        Part(IconName, new MapIcon(() => pass.IsPremiumPurchased ? "map-mini-pass-premium" : "map-mini-pass", MiniSeasonPassMainPopup.Open)
        {
            IsThere = () => pass.IsCurrentlyActivated,
            UpperText = () => TimeUtil.GetTimeStringWithDayOrTime(pass.RemainingTimeToNextState),
            Count = pass.Controller.CountClaimableGifts,
        });

    static Component MakeShopCard() => Part("mini pass card",
        new SeasonPassShopCard(Pass, LocalizationTerms.Meta.MiniPass.Title, ["pass-hearts", "map-mini-pass-premium"],
            MiniSeasonPassPremiumPopup.Open));

    static void AddToLevel(LevelParts parts)
    {
        CoreContainer.GameLevelController.IsMiniSesonPassActiveAndCanGetReward = Pass.AddToLevel(parts, ThisFeature,
            lossText: () => LocalizationTerms.Core.Popup.LevelLose.MiniSeasonPoints,
            lessonText: () => LocalizationTerms.Core.Pass.Lesson.MiniMedals);
        parts.AttemptSockets.PassOffers.Add(ThisFeature, MakeOfferAfterLoss);
    }

    /// <summary>The card beside the lose dialog that advertises the premium track.</summary>
    static Component? MakeOfferAfterLoss() =>
        Pass.NeedToBeConvert ? PassCard.MiniSeasonHearts(Pass, MiniSeasonPassPremiumPopup.Open) : null;
}
