using System.Numerics;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>
/// The dialog of the starter pack. When it opens, an animation stamps the discount onto the panel, crosses out the old price and shows the
/// new one. Nana Golab, who sells the pack, says something now and then.
/// </summary>
public sealed class StartingPackagePopup : SOPopUp
{
    public const string Path = "popups/special-offer";

    const double StampDelaySeconds = .5, PanelShakeSeconds = .4, StepSeconds = .3, PauseSeconds = .2;
    const double SpeechSeconds = 3, FadeSeconds = .25, MinSilenceSeconds = 2, MaxSilenceSeconds = 4;

    /// <summary>At first, the old price is large and stands where the new price will be.</summary>
    const float OldPriceScale = 1.6f, OldPriceOffset = 84;

    Figure nana = null!;
    Block speechBubble = null!;
    Label speechText = null!;
    Routine priceAnimation = null!;

    protected override void OnCreated()
    {
        base.OnCreated();

        var pack = Run.Get<StartingPackage>();
        if (pack.GetModel() is { } model)
        {
            Config(pack, pack.DealOf(model));
            AdsAnalytics.FlurryAnalytics.SpecialOfferPopUpOpened(model.marketSku, "starting_offer");
        }

        // If the map was going to open this dialog by itself, it doesn't need to any more.
        MetaPopupWrapper.RemoveRequestedPopup($"{PopupName.SpecialOffer}");
    }

    protected override Component Build()
    {
        speechText = Speech("").Sized(36);
        var speech = Bubble(speechText, Tail.DownEnd).Wide(500).AtLeast(0, 150);
        speechBubble = speech.Object.Add(new Block { FadesAsOne = true, Alpha = 0 });
        return MakeContent("ribbon", "starter-niche", "starter-tin", Layers(
            Blinking("starter-lamp", 1.2).At(1, 0, 20, -6),
            (nana = Person("nana-golab", 600)).At(.5f, 1, 0, -40),
            speech.At(.5f, 1, -10, -660)).Size(520, Theme.ScreenHeight).At(0, 1));
    }

    protected override int UpperRowCount(int rewardCount) => Math.Max(0, rewardCount - MaxRewardsInARow);

    protected override void Started()
    {
        priceAnimation = Begin(AnimatePrice());
        Begin(Talk());
    }

    IEnumerator<Wait> AnimatePrice()
    {
        // Hide the seal, the line through the old price, and the new price.
        Seal.Object.Scale = default;
        Strike.FilledShare = 0;
        NewPrice.Alpha = 0;
        OldPrice.Layout().Offset = new(0, OldPriceOffset);
        OldPrice.Object.Scale = new(OldPriceScale, OldPriceScale, 1);

        // Stamp the discount onto the panel.
        yield return Wait.Seconds(StampDelaySeconds);
        yield return Wait.For(Seal.Stamp(OnSealLanded));
        yield return Wait.For(Shake(MainPanel, distance: 14, PanelShakeSeconds));

        // Cross out the old price.
        yield return Wait.Seconds(PauseSeconds);
        PlindoAudio.Play(AudioLibrary.TRANSITION);
        yield return Wait.For(Strike.Object.Animate(0, 1, StepSeconds, share => Strike.FilledShare = (float)share).With(Ease.Linear));

        // Move the old price up, and show the new one in its place.
        yield return Wait.Seconds(PauseSeconds);
        OldPrice.Object.ScaleTo(1, StepSeconds);
        yield return Wait.For(OldPrice.Slide(Vector2.Zero, StepSeconds));
        NewPrice.Object.Animate(0, 1, StepSeconds, alpha => NewPrice.Alpha = (float)alpha).After(PauseSeconds);
    }

    protected override void ShowPriceAtOnce()
    {
        priceAnimation.Stop();
        foreach (var part in (Component[])[Strike, OldPrice, NewPrice]) part.Object.StopMotion();
        Seal.Object.Scale = Vector3.One;
        Strike.FilledShare = 1;
        OldPrice.Layout().Offset = default;
        OldPrice.Object.Scale = Vector3.One;
        NewPrice.Alpha = 1;
    }

    void OnSealLanded()
    {
        PlindoAudio.Play(AudioLibrary.COINS);
        Shake(Seal, 8, .25);
    }

    /// <param name="distance">How far the part moves at most, in each direction.</param>
    Tween Shake(Component part, float distance, double seconds)
    {
        var layout = part.Layout();
        return Object.Animate(0, 1, seconds, _ => layout.Offset = RandomOffset()).OnEnd(() => layout.Offset = default);

        Vector2 RandomOffset() => new Vector2(Run.VisualRandom.NextSingle() - .5f, Run.VisualRandom.NextSingle() - .5f) * 2 * distance;
    }

    /// <summary>Lets Nana Golab say a random sentence every few seconds.</summary>
    IEnumerator<Wait> Talk()
    {
        string[] sentences = [.. Enumerable.Range(1, 7).Select(number => Product.Translate($"Shop/Starter/Says/{number}"))];
        int index = Run.VisualRandom.Next(sentences.Length);
        while (true)
        {
            yield return Wait.Seconds(MinSilenceSeconds + Run.VisualRandom.NextDouble() * (MaxSilenceSeconds - MinSilenceSeconds));
            speechText.Text = sentences[index];
            nana.Puppet.Play("talk");
            yield return Wait.For(FadeBubble(1));
            yield return Wait.Seconds(SpeechSeconds);
            nana.Puppet.Play("idle");
            yield return Wait.For(FadeBubble(0));
            // Go on by at least one sentence, so that none comes twice in a row.
            index = (index + Run.VisualRandom.Next(1, sentences.Length)) % sentences.Length;
        }
    }

    Tween FadeBubble(float alpha) =>
        Object.Animate(speechBubble.Alpha, alpha, FadeSeconds, fade => speechBubble.Alpha = (float)fade).With(Ease.Linear);
}
