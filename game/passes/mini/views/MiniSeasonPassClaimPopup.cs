using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>
/// Tells the player that the mini pass is over. When the dialog is closed, the player gets the gifts that they hadn't taken.
/// </summary>
public sealed class MiniSeasonPassClaimPopup : BasePopup
{
    public const string Path = "popups/mini-pass-claim";

    readonly List<RewardItem> gifts = MiniSeasonPassPref.NotClaimedRewards;

    protected override Component Build() => Panel(Look.Hard, LocalizationTerms.Meta.MiniPass.Title, CloseSelf,
        Row(30, MiniPassParts.Hostess(280), Icon(gifts.Count > 0 ? "mini-chest" : "mini-medal", 200).AtBottom()),
        Speech(gifts.Count > 0 ? LocalizationTerms.Meta.MiniPass.OverWithGifts : LocalizationTerms.Meta.MiniPass.Over).Sized(38),
        MiniPassParts.Gifts(gifts, Look.Hard),
        Button(gifts.Count > 0 ? LocalizationTerms.General.Utils.Claim : LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(340)
            .Named("go on")).Wide(gifts.Count > 5 ? 1280 : 940);

    // The gifts open before any dialogs that already wait, for example an offer.
    protected override void OnClosing() => MainContainer.PopupManager.RequestPopupForced(() =>
    {
        var debt = MainContainer.MiniSeasonPassContainer.Controller.ClaimLeftovers();
        if (!debt.IsEmpty) GiftUnpackerPopup.Show(debt);
    });
}
