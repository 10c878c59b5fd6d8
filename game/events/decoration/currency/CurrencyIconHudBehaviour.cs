using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The balance, at the top of the map for as long as levels drop the currency.</summary>
sealed class CurrencyIconHudBehaviour : View
{
    Picture? shown;

    static Picture? Dropped => MainContainer.CurrencyInfoModel is { IsActive: true } currency ? currency.Sprite : null;

    public static Counter Balance() =>
        Counter(Currency(74), Text("").Shows(() => CurrencyCollectionPref.CurrencyCollectedPoint, Digits)).Wide(210).Named("balance");

    public static Component Currency(float size) => MainContainer.CurrencyInfoModel.Sprite is { } picture ? Icon(picture, size) : Space(size, size);

    protected override Component Build() => (shown = Dropped) == null ? Space() : Balance().Tap(Open);

    protected override void Frame()
    {
        if (!ReferenceEquals(shown, Dropped)) Rebuild();
    }

    static void Open()
    {
        if (DecorationEventContainer.Current.IsCurrentlyActivated) DecorationEventMainPopup.Show();
    }
}
