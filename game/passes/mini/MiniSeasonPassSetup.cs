using Wemble.Inventory;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Shop;
using static Wemble.Host.Parts;

namespace Wemble.Passes;

static class MiniSeasonPassSetup
{
    const FeaturesType Me = FeaturesType.MiniSeasonPass;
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
        run.Get<MaxHeartLogic>().Register(Me, () => Pass.Controller.MakeHearts());
        run.Get<MapSockets>().Built.Add(Me, JoinMap);
        run.Get<MapSockets>().LeftIcons.Add(Me, () => MakeIcon(Pass));
        run.Get<ShopSockets>().Sellers.Add(Me, new(MiniSeasonPassController.Seller, sale => Pass.Controller.Settle(sale)));
        run.Get<ShopSockets>().Cards.Add(Me, () => Pass.NeedToBeConvert ? MakeShopCard() : null);
        run.Get<LevelScene>().Built += JoinLevel;
        run.Get<CloudSockets>().Parts.Add(Me, marshals => marshals.Register(new MiniSeasonPassDataMarshal()));
        run.Get<DebugSockets>().Options.Add(Me, new MiniSeasonPassOptions());
    }

    static void JoinMap(SceneObject root)
    {
        Pass.EnterMap();
        root.Add(new MaxHeartIncreaseHandler(Me));
        root.Add(new MiniPassOnMap(Pass));
        root.Add(new MedalsOnMap(Pass, IconName, Pass.Controller.FillsBar, MiniSeasonPassMainPopup.Open));
    }

    static MapIcon MakeIcon(MiniSeasonPassContainer pass) =>
        Part(IconName, new MapIcon(() => pass.IsPremiumPurchased ? "map-mini-pass-premium" : "map-mini-pass", MiniSeasonPassMainPopup.Open)
        {
            IsThere = () => pass.IsCurrentlyActivated,
            Timer = () => TimeUtil.GetTimeStringWithDayOrTime(pass.RemainingTimeToNextState),
            Count = pass.Controller.CountWaiting,
        });

    static Component MakeShopCard() => Part("mini pass card",
        new SeasonPassShopCard(Pass, LocalizationTerms.Meta.MiniPass.Title, ["pass-hearts", "map-mini-pass-premium"], MiniSeasonPassPremiumPopup.Open));

    static void JoinLevel(LevelParts parts)
    {
        CoreContainer.GameLevelController.IsMiniSesonPassActiveAndCanGetReward =
            Pass.Join(parts, Me, () => LocalizationTerms.Core.Popup.LevelLose.MiniSeasonPoints, () => LocalizationTerms.Core.Pass.Lesson.MiniMedals);
        parts.Stakes.LoseCards.Add(Me, () => Pass.NeedToBeConvert ? PassCard.MiniSeasonHearts(Pass, MiniSeasonPassPremiumPopup.Open) : null);
    }
}
