using System.Numerics;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>
/// Welcomes a player who comes back after some days, with a gift. Two characters, Nana and Agha Joon, stand beside a door. The gift
/// is stored as a debt when the dialog opens, so that it isn't lost if the game is closed.
/// </summary>
public sealed class WelcomeBackPopup : BasePopup
{
    public const string Path = "popups/welcome-back";

    /// <summary>How far each character stands from the middle, and from how much further away they slide in.</summary>
    const float CharacterDistance = 680, SlideDistance = 900;

    /// <summary>How far below the middle of the screen the characters stand.</summary>
    const float FloorY = 470;
    const double SlideSeconds = 1.25;

    readonly RewardItem[] rewards = WelcomeBackRewardConfig.Current.Rewards;
    Debt debt = null!;

    /// <summary>Whether another dialog hands out the gift.</summary>
    bool isHandedOver;

    protected override void OnCreated()
    {
        base.OnCreated();
        debt = MainContainer.OwedRewards.OweWithoutPlaying(GiftReports.WelcomeBackSource, rewards);
    }

    protected override Component Build() => Layers(
        Rays(1500, alpha: .5f).At(.5f, .5f, 0, -100),
        Icon("welcome-door").At(.5f, .5f, 0, -100),
        Ribbon(LocalizationTerms.Meta.Popup.WelcomeBack.Title, 820).At(.5f, .5f, 0, -450),
        CloseButton(CloseSelf).At(.5f, .5f, 462, -375),
        Character("nana-golab", 600, side: -1),
        Character("agha-joon", 660, side: 1),
        Column(8, Speech(LocalizationTerms.Meta.Popup.WelcomeBack.Text).Sized(36).OneLine(), Row(14, Each(rewards, Cell)))
            .Pad(40, 22, 40, 64).Size(960, 310).On("panel").At(.5f, .5f, 0, 335),
        Button(LocalizationTerms.Meta.Popup.WelcomeBack.Thanks, CloseSelf).High(92).AtLeast(300).At(.5f, .5f, 0, 484)
            .Named("go on")).Fill();

    /// <summary>One of the two characters, who slides in from the side.</summary>
    /// <param name="side">-1 for the side where a line of text begins, 1 for the side where it ends.</param>
    static Figure Character(string puppet, float height, int side)
    {
        var figure = Figure(puppet, height, "happy").At(.5f, .5f, side * CharacterDistance, FloorY - height / 2);

        // In right-to-left languages, the layout mirrors all positions, so side -1 is on the right.
        bool isOnTheRight = TranslationUtil.IsRTL() ? side == -1 : side == 1;
        if (isOnTheRight) figure.Object.Scale = new(-1, 1, 1);  // mirrored, so that the two characters look at each other

        figure.Puppet.QueueWithDelay("idle", delay: SlideSeconds * 2);

        // The character begins outside the screen, and slides to its place.
        figure.Layout().Offset = new(side * SlideDistance, 0);
        figure.Slide(Vector2.Zero, SlideSeconds).With(Ease.OutBack);
        return figure;
    }

    static Component Cell(RewardItem reward)
    {
        // Durations of more than an hour are shown in whole hours.
        if (reward is { IsInfiniteForMinutes: true, Value: > 60 }) reward = reward with { Value = reward.Value / 60 * 60 };
        return Layers(InventoryReward.Make(reward, 88)).Size(186, 156).On("panel-inset");
    }

    public override void OnClosed()
    {
        WelcomeBackRewardData.LastLogOutTime = Clock.Utc;
        if (!IsClosing) return;  // another screen has removed the dialog
        isHandedOver = true;
        var popups = MainContainer.PopupManager;
        popups.RequestPopupForced(() => popups.ShowDialog<RewardPopup>(RewardPopup.Path).SetConfig(debt));
    }

    /// <summary>If another screen has removed the dialog before the player got the gift, it is added to the stock now.</summary>
    protected override void Destroyed()
    {
        if (!isHandedOver) debt.CreditAll();
    }
}
