using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// Controls the counter beside the board for the currency of a running event. Collected currency flies there from the board, and is
/// counted when it arrives.
/// </summary>
sealed class CurrencyCounter(ItemCurrencyCollector collector) : Component
{
    const double FlightSeconds = .55;
    const float PicturePixels = 74, ArcPixels = 140;

    Counter counter = null!;
    int amountInFlight;

    public int ShownAmount => collector.CurrencyCollectedCount - amountInFlight;

    /// <returns>Null if no event collects a currency now.</returns>
    public static Component? Make()
    {
        var currency = MainContainer.CurrencyInfoModel;
        if (!currency.IsActive || currency.Sprite == null) return null;
        var collector = CoreContainer.ItemCurrencyCollector;
        if (collector == null) return null;

        // The player sees an ordinary counter. This component sets its number and lets collected currency fly to it.
        var behaviour = new CurrencyCounter(collector);
        var visibleCounter = Counter(
            Icon(currency.Sprite, PicturePixels),
            Text("").Shows(() => behaviour.ShownAmount, Digits)).Wide(170);
        behaviour.counter = visibleCounter;
        visibleCounter.Object.Add(behaviour);
        return visibleCounter;
    }

    protected override void Enabled() => collector.Collected += OnCollected;
    protected override void Disabled() => collector.Collected -= OnCollected;

    void OnCollected(int amount, Vector3 from) => Begin(FlyToCounter(amount, from));

    IEnumerator<Wait> FlyToCounter(int amount, Vector3 from)
    {
        amountInFlight += amount;
        // Before the currency flies to the counter, the collected amount is shown above the board.
        yield return Wait.Seconds(CollectedFloater.FadesAfter);
        var piece = new SceneObject("currency", Object) { WorldPosition = from };
        piece.Add(new Sprite { Picture = MainContainer.CurrencyInfoModel.Sprite, Size = new(PicturePixels), Layer = 1 });
        piece.TurnTo(-360, FlightSeconds).With(Ease.InQuad);
        var target = Object.ToLocal(counter.Icon.Object.WorldPosition);
        yield return Wait.For(piece.Jump(target, ArcPixels, times: 1, FlightSeconds).With(Ease.InQuad));
        piece.Destroy();
        amountInFlight -= amount;
        counter.Bump();
        PlindoAudio.Play(AudioLibrary.TARGET);
    }
}
