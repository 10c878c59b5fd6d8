using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Beside the board while an event's currency is collected: it flies here from the tiles and is shown when it has arrived.</summary>
sealed class CurrencyCounter(ItemCurrencyCollector collector) : Component
{
    const double FlightSeconds = .55;
    const float PicturePixels = 74, ArcPixels = 140;

    Counter counter = null!;
    int underWay;

    public int Shown => collector.CurrencyCollectedCount - underWay;

    /// <summary>Null while no event runs.</summary>
    public static Component? Make()
    {
        if (MainContainer.CurrencyInfoModel is not { IsActive: true, Sprite: { } picture } || CoreContainer.ItemCurrencyCollector is not { } collector) return null;
        var life = new CurrencyCounter(collector);
        life.counter = Counter(Icon(picture, PicturePixels), Text("").Shows(() => life.Shown, Digits)).Wide(170);
        life.counter.Object.Add(life);
        return life.counter;
    }

    protected override void Enabled() => collector.Collected += Fetch;
    protected override void Disabled() => collector.Collected -= Fetch;

    void Fetch(int amount, Vector3 from) => Begin(Fly(amount, from));

    IEnumerator<Wait> Fly(int amount, Vector3 from)
    {
        underWay += amount;
        yield return Wait.Seconds(CollectedFloater.FadesAfter);
        var piece = new SceneObject("currency", Object) { WorldPosition = from };
        piece.Add(new Sprite { Picture = MainContainer.CurrencyInfoModel.Sprite, Size = new(PicturePixels), Layer = 1 });
        piece.TurnTo(-360, FlightSeconds).With(Ease.InQuad);
        yield return Wait.For(piece.Jump(Object.ToLocal(counter.Icon.Object.WorldPosition), ArcPixels, times: 1, FlightSeconds).With(Ease.InQuad));
        piece.Destroy();
        underWay -= amount;
        counter.Bump();
        PlindoAudio.Play(AudioLibrary.TARGET);
    }
}
