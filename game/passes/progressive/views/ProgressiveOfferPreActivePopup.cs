using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>Announces the progressive offer. The button shows the time until the offer begins, and opens the offer from then on.</summary>
public sealed class ProgressiveOfferPreActivePopup : BasePopup
{
    public const string Path = "popups/progressive-offer-soon";

    readonly ProgressiveOfferContainer offer = Run.Current.Get<ProgressiveOfferContainer>();
    Button? accept;

    bool HasBegun => offer.ActivationState == EventState.Active;

    protected override Component Build()
    {
        var looks = offer.AssetModel;
        var specialCard = looks.CardModels.Find(card => card.IsSpecial);
        return ProgressiveOfferActivePopup.Framed(looks, CloseSelf, Column(Theme.Gap,
            specialCard == null ? null : Layers(Rays(520).At(.5f, .5f), Figure(specialCard.MainSprite, 380, "idle")).Size(460, 380),
            Speech(TranslationUtil.Get(looks.SoonText)).Sized(42),
            accept = Button(Countdown(ButtonText), AcceptClicked).Wide(380).Named("accept")).Wide(1000));
    }

    string ButtonText()
    {
        var left = offer.RemainingTimeToNextState;
        if (HasBegun || left <= TimeSpan.Zero) return LocalizationTerms.Fixed.ProgressiveOffer.Go;
        return $"{left.Hours}:{left.Minutes}:{left.Seconds}";
    }

    protected override void LateFrame()
    {
        // A dimmed button would make the countdown hard to read, so the button only looks inactive.
        var look = HasBegun ? ButtonLook.Primary : ButtonLook.Resting;
        if (accept != null && accept.Look != look) accept.Look = look;
    }

    void AcceptClicked()
    {
        if (!HasBegun) return;
        MainContainer.PopupManager.RequestPopupForced(ProgressiveOfferActivePopup.Open);  // before any dialogs that already wait
        CloseSelf();
    }
}
