using System.Globalization;
using Wemble.Online;
using Wemble.Tournaments;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>The dialog in which the player types a gift code and gets its rewards. Each code works only once.</summary>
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

    /// <summary>When an error message is closed, the player can correct the code at once.</summary>
    public override void OnTopPanelRemoved() => field.Activate();

    void PasteCode()
    {
        string firstLine = Run.Get<Device>().Clipboard.Trim().Split('\r', '\n')[0];
        field.Text = firstLine[..Math.Min(firstLine.Length, field.MaxLetters)];
        field.Activate();  // so that the player can send the code with the Enter key
    }

    void Confirm()
    {
        if (Popups.Top != this) return;
        string code = GiftCodeDatabase.TrimInvisible(field.Text);
        if (GiftCodeDatabase.HasUsedGiftCode(code)) PurchaseFeedback.ShowFailure(LocalizationTerms.Fixed.GiftCode.WrongOrUsed);
        else Run.Watch(Redeem(code), "the gift code");
    }

    static async Task Redeem(string code)
    {
        // The waiting dialog prevents a second request for the same code.
        var gift = await Waiting.For(() => GiftCodeRequest.RequestGiftCode(code));
        if (gift == null)
        {
            PurchaseFeedback.ShowFailure(ServerWords.WithCause(LocalizationTerms.Fixed.GiftCode.Failed, GiftCodeRequest.Server));
            return;
        }

        // There must be no wait between these steps, so that they are saved together.
        GiftCodeDatabase.UseGiftCode(code);
        var debt = MainContainer.OwedRewards.Owe(GiftReports.GiftCodeSource, gift.Rewards());
        if (gift.TournamentReward > 0) TournamentLogic.Current.AddGiftCodePoints(gift.TournamentReward);

        Popups.RemoveAllDialogs();
        var box = GiftUnpackerPopup.Show(debt);
        if (gift.TournamentReward > 0) box.OnExit(() => ShowTournamentPoints(gift.TournamentReward));
    }

    static void ShowTournamentPoints(int points)
    {
        string text = string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Fixed.GiftCode.ContestPoints, points);
        PurchaseFeedback.Show(TournamentLogic.ScorePicture.Name, text);
    }
}
