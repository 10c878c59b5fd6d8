using System.Globalization;
using Wemble.Online;
using Wemble.Tournaments;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>A code from the news or from a friend becomes a gift, once.</summary>
public sealed class GiftCodePopup : BasePopup
{
    public const string Path = "popups/gift-code";

    Field field = null!;

    static PopupManager Popups => MainContainer.PopupManager;

    protected override bool HidesUnderOtherDialogs => true;

    protected override Component Build()
    {
        field = Field(640, "", "", _ => Confirm());
        return Panel(Look.Normal, LocalizationTerms.Meta.Popup.Setting.GiftCode, Close,
            Icon("gift-code", 190),
            Speech(LocalizationTerms.General.Popup.Setting.GiftCodeEnterTitle).Sized(38),
            field,
            Row(Theme.Gap,
                Button(LocalizationTerms.General.Utils.Claim, Confirm).AtLeast(300).Named("confirm"),
                Button(LocalizationTerms.Meta.Popup.Setting.Paste, PasteCode, ButtonLook.Secondary).AtLeast(300).Named("paste")));
    }

    protected override void Started() => field.Activate();

    public override void OnPanelShownInTop() => field.Deactivate();

    /// <summary>After a refusal the player wants to mend what they typed.</summary>
    public override void OnTopPanelRemoved() => field.Activate();

    void PasteCode()
    {
        string line = Run.Get<Device>().Clipboard.Trim().Split('\r', '\n')[0];
        field.Text = line[..Math.Min(line.Length, field.MaxLetters)];
        field.Activate();  // so that Enter sends it
    }

    void Confirm()
    {
        if (Popups.Top != this) return;
        string typed = GiftCodeDatabase.WithoutEdges(field.Text), code = GiftCodeDatabase.Spelling(typed);
        if (GiftCodeDatabase.HasUsedGiftCode(code)) PurchaseFeedback.ShowFailure(LocalizationTerms.Fixed.GiftCode.WrongOrUsed);
        else Run.Watch(Redeem(typed, code), "the gift code");
    }

    /// <summary>Behind the waiting dialog: a second request could be granted as well, and the server counts the first as used.</summary>
    static async Task Redeem(string typed, string code)
    {
        var gift = await Waiting.For(() => GiftCodeRequest.RequestGiftCode(typed));
        if (gift == null)
        {
            PurchaseFeedback.ShowFailure(ServerWords.WithCause(LocalizationTerms.Fixed.GiftCode.Failed, GiftCodeRequest.Server));
            return;
        }
        // The mark, the rewards and the points are saved together.
        GiftCodeDatabase.UseGiftCode(code);
        var debt = MainContainer.OwedRewards.Owe(GiftReports.Code, gift.Rewards());
        if (gift.TournamentReward > 0) TournamentLogic.Current.AddGiftCodePoints(gift.TournamentReward);
        Popups.RemoveAllDialogs();
        var box = GiftUnpackerPopup.Show(debt, skin: "red");
        if (gift.TournamentReward > 0) box.OnExit(() => TellOfPoints(gift.TournamentReward));
    }

    static void TellOfPoints(int points) =>
        PurchaseFeedback.Show(TournamentLogic.ScorePicture.Name, string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Fixed.GiftCode.ContestPoints, points));
}
