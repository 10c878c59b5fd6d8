using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>Counts down to the offer's start on a button that wakes then.</summary>
public sealed class ProgressiveOfferPreActivePopup : BasePopup
{
    public const string Path = "popups/progressive-offer-soon";

    readonly ProgressiveOfferContainer offer = Run.Current.Get<ProgressiveOfferContainer>();
    Button? accept;

    bool HasBegun => offer.ActivationState == EventState.Active;

    protected override Component Build()
    {
        var looks = offer.AssetModel;
        var guest = looks.CardModels.Find(card => card.IsSpecial);
        return ProgressiveOfferActivePopup.Framed(looks, CloseSelf, Column(Theme.Gap,
            guest == null ? null : Layers(Rays(520).At(.5f, .5f), Figure(guest.MainSprite, 380, "idle")).Size(460, 380),
            Speech(TranslationUtil.Get(looks.SoonText)).Sized(42),
            accept = Button(Countdown(Words), AcceptClicked).Wide(380).Named("accept")).Wide(1000));
    }

    string Words()
    {
        var left = offer.RemainingTimeToNextState;
        return HasBegun || left <= TimeSpan.Zero ? LocalizationTerms.Fixed.ProgressiveOffer.Go : $"{left.Hours}:{left.Minutes}:{left.Seconds}";
    }

    protected override void LateFrame()
    {
        // Resting, not dimmed: its clock must stay readable.
        var look = HasBegun ? ButtonLook.Primary : ButtonLook.Resting;
        if (accept != null && accept.Look != look) accept.Look = look;
    }

    void AcceptClicked()
    {
        if (!HasBegun) return;
        OnClose += ProgressiveOfferActivePopup.Open;
        CloseSelf();
    }
}
