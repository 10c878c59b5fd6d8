using System.Numerics;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>Nana's tin. The discount is stamped on, the panel shakes with it, and the old price is crossed out and makes way for the new one.</summary>
public sealed class StartingPackagePopup : SOPopUp
{
    public const string Path = "popups/special-offer";

    const double StampAfter = .5, PanelShakes = .4, Step = .3, Pause = .2, SaysFor = 3, FadeSeconds = .25, LeastSilence = 2, MostSilence = 4;
    const float OldPriceSize = 1.6f, OldPriceBelow = 84;

    Figure nana = null!;
    Block bubble = null!;
    Label words = null!;
    Routine priceCut = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        // As a greeting nobody configures it; seen from the icon, it need not greet any more.
        var pack = Run.Get<StartingPackage>();
        if (pack.GetModel() is { } model)
        {
            Config(pack, pack.DealOf(model));
            AdsAnalytics.FlurryAnalytics.SpecialOfferPopUpOpened(Model.marketSku, "starting_offer");
        }
        MetaPopupWrapper.RemoveRequestedPopup($"{PopupName.SpecialOffer}");
    }

    protected override Component Build()
    {
        var speech = Bubble(words = Speech("").Sized(36), Tail.DownEnd).Wide(500).AtLeast(0, 150);
        bubble = speech.Object.Add(new Block { FadesAsOne = true, Alpha = 0 });
        return Stand("ribbon", "starter-niche", "starter-tin", Layers(
            Blinking("starter-lamp", 1.2).At(1, 0, 20, -6),
            (nana = Person("nana-golab", 600)).At(.5f, 1, 0, -40),
            speech.At(.5f, 1, -10, -660)).Size(520, Theme.ScreenHeight).At(0, 1));
    }

    protected override int InUpperRow(int things) => Math.Max(0, things - MostInARow);

    protected override void Started()
    {
        priceCut = Begin(CutThePrice());
        Begin(Talk());
    }

    IEnumerator<Wait> CutThePrice()
    {
        (Seal.Object.Scale, Strike.Filled, NewPrice.Alpha) = (default, 0, 0);
        OldPrice.Seat().Offset = new(0, OldPriceBelow);
        OldPrice.Object.Scale = new(OldPriceSize, OldPriceSize, 1);
        yield return Wait.Seconds(StampAfter);
        yield return Wait.For(Seal.Stamp(Landed));
        yield return Wait.For(Tremble(Back, 14, PanelShakes));
        yield return Wait.Seconds(Pause);
        PlindoAudio.Play(AudioLibrary.TRANSITION);
        yield return Wait.For(Strike.Object.Value(0, 1, Step, share => Strike.Filled = (float)share).With(Ease.Linear));
        yield return Wait.Seconds(Pause);
        OldPrice.Object.ScaleTo(1, Step);
        yield return Wait.For(OldPrice.Slide(Vector2.Zero, Step));
        NewPrice.Object.Value(0, 1, Step, alpha => NewPrice.Alpha = (float)alpha).After(Pause);
    }

    protected override void ShowPriceAtOnce()
    {
        priceCut.Stop();
        foreach (var part in (Component[])[Strike, OldPrice, NewPrice]) part.Object.StopMotion();
        Seal.Object.Scale = Vector3.One;
        Strike.Filled = 1;
        OldPrice.Seat().Offset = default;
        OldPrice.Object.Scale = Vector3.One;
        NewPrice.Alpha = 1;
    }

    void Landed()
    {
        PlindoAudio.Play(AudioLibrary.COINS);
        Tremble(Seal, 8, .25);
    }

    Tween Tremble(Component part, float by, double seconds)
    {
        var seat = part.Seat();
        return Object.Value(0, 1, seconds, _ => seat.Offset = new Vector2(Run.VisualRandom.NextSingle() - .5f, Run.VisualRandom.NextSingle() - .5f) * 2 * by)
            .OnEnd(() => seat.Offset = default);
    }

    IEnumerator<Wait> Talk()
    {
        string[] sentences = [.. Enumerable.Range(1, 7).Select(number => Product.Words($"Shop/Starter/Says/{number}"))];
        // Each is some steps on from the last, so that none comes twice in a row.
        for (int next = Run.VisualRandom.Next(sentences.Length); ; next = (next + Run.VisualRandom.Next(1, sentences.Length)) % sentences.Length)
        {
            yield return Wait.Seconds(LeastSilence + Run.VisualRandom.NextDouble() * (MostSilence - LeastSilence));
            words.Text = sentences[next];
            nana.Puppet.Play("talk");
            yield return Wait.For(FadeBubble(1));
            yield return Wait.Seconds(SaysFor);
            nana.Puppet.Play("idle");
            yield return Wait.For(FadeBubble(0));
        }
    }

    Tween FadeBubble(float to) => Object.Value(bubble.Alpha, to, FadeSeconds, fade => bubble.Alpha = (float)fade).With(Ease.Linear);
}
