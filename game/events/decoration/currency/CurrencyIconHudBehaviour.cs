using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>
/// The counter at the top of the map that shows how much of the event's currency the player has. It is visible while levels drop the
/// currency.
/// </summary>
sealed class CurrencyIconHudBehaviour : View
{
    /// <summary>The picture of the currency that the counter shows now. Null if the counter is hidden.</summary>
    Picture? shownPicture;

    /// <summary>The picture of the currency that levels drop now. Null if they drop none.</summary>
    static Picture? DroppedPicture => MainContainer.CurrencyInfoModel is { IsActive: true } currency ? currency.Sprite : null;

    public static Counter BalanceCounter() =>
        Counter(CurrencyIcon(74), Text("").Shows(() => CurrencyCollectionPref.CurrencyCollectedPoint, Digits)).Wide(210).Named("balance");

    /// <summary>The picture of the currency, or an empty space if it has no picture.</summary>
    public static Component CurrencyIcon(float size)
    {
        var picture = MainContainer.CurrencyInfoModel.Sprite;
        return picture == null ? Space(size, size) : Icon(picture, size);
    }

    protected override Component Build()
    {
        shownPicture = DroppedPicture;
        return shownPicture == null ? Space() : BalanceCounter().Tap(OpenFair);
    }

    protected override void Frame()
    {
        if (!ReferenceEquals(shownPicture, DroppedPicture)) Rebuild();
    }

    static void OpenFair()
    {
        // The counter is still there if the fair has closed since the game was started.
        if (DecorationEventContainer.Current.IsCurrentlyActivated) DecorationEventMainPopup.Show();
    }
}
