using System.Numerics;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>Nana and Agha Joon wait at the door with a present. It is owed from the moment they do.</summary>
public sealed class WelcomeBackPopup : BasePopup
{
    public const string Path = "popups/welcome-back";

    const float Aside = 680, Beyond = 900;
    const double SlideSeconds = 1.25;

    readonly RewardItem[] rewards = WelcomeBackRewardConfig.Current.Rewards;
    Debt present = null!;
    bool isHandedOn;

    protected override void OnCreated()
    {
        base.OnCreated();
        present = MainContainer.OwedRewards.OweWithoutPlaying(GiftReports.WelcomeBack, rewards);
    }

    protected override Component Build() => Layers(
        Rays(1500, alpha: .5f).At(.5f, .5f, 0, -100),
        Icon("welcome-door").At(.5f, .5f, 0, -100),
        Ribbon(LocalizationTerms.Meta.Popup.WelcomeBack.Title, 820).At(.5f, .5f, 0, -450),
        CloseButton(CloseSelf).At(.5f, .5f, 462, -375),
        Host("nana-golab", 600, side: -1),
        Host("agha-joon", 660, side: 1),
        Column(8, Speech(LocalizationTerms.Meta.Popup.WelcomeBack.Text).Sized(36).OneLine(), Row(14, Each(rewards, Cell)))
            .Pad(40, 22, 40, 64).Size(960, 310).On("panel").At(.5f, .5f, 0, 335),
        Button(LocalizationTerms.Meta.Popup.WelcomeBack.Thanks, CloseSelf).High(92).AtLeast(300).At(.5f, .5f, 0, 484).Named("go on")).Fill();

    static Figure Host(string puppet, float height, int side)
    {
        var figure = Figure(puppet, height, "happy").At(.5f, .5f, side * Aside, 470 - height / 2);
        if (side < 0 == TranslationUtil.IsRTL()) figure.Object.Scale = new(-1, 1, 1);  // the one on the right faces the door
        figure.Puppet.Queue("idle", delay: SlideSeconds * 2);
        figure.Seat().Offset = new(side * Beyond, 0);
        figure.Slide(Vector2.Zero, SlideSeconds).With(Ease.OutBack);
        return figure;
    }

    /// <summary>From an hour on, only whole hours are named.</summary>
    static Component Cell(RewardItem reward) =>
        Layers(InventoryReward.Make(reward is { IsInfiniteForMinutes: true, Value: > 60 } ? reward with { Value = reward.Value / 60 * 60 } : reward, 88))
            .Size(186, 156).On("panel-inset");

    public override void OnClosed()
    {
        WelcomeBackRewardData.LastLogOutTime = Clock.Utc;
        if (!IsClosing) return;
        isHandedOn = true;
        var popups = MainContainer.PopupManager;
        popups.RequestPopupForced(() => popups.ShowDialog<RewardPopup>(RewardPopup.Path).SetConfig(present));
    }

    /// <summary>Another screen may have swept it away.</summary>
    protected override void Destroyed()
    {
        if (!isHandedOn) present.CreditAll();
    }
}
