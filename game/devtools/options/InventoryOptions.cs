/*
 * Sets the player's stock to chosen amounts. A developer first enters ItemValue, then runs an
 * action that stores it, while the heart options use fixed steps. OlderOfferOptions also writes
 * ItemValue before it calls SetLastLevel, so the number entered here may have changed.
 */
using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using Wemble.Inventory;

namespace Wemble.DevTools;

[Category("Inventory")]
sealed class InventoryOptions
{
    static MetaInventory Stock => MainContainer.MetaInventory;

    /// <summary>
    /// The Range attribute doesn't check assignments by itself, so code that sets the property
    /// directly must keep to the limits.
    /// </summary>
    [Option("The number that the actions of this group store."), Range(0, 20000)]
    public int ItemValue { get; set; } = 1;

    [Option("Sets the stars to ItemValue.")]
    public void SetStar() => Stock.CurrentStar = ItemValue;

    [Option("Sets the coins to ItemValue.")]
    public void SetCoin() => Stock.CurrentCoin = ItemValue;

    [Option("Sets the rockets to ItemValue.")]
    public void SetRocket() => Stock.Rocket = ItemValue;

    [Option("Sets the bombs to ItemValue.")]
    public void SetBomb() => Stock.Bomb = ItemValue;

    /// <summary>
    /// The stock keeps pinwheels under the name Disco.
    /// </summary>
    [Option("Sets the pinwheels to ItemValue.")]
    public void SetPinWheel() => Stock.Disco = ItemValue;

    [Option("Sets the trowels to ItemValue.")]
    public void SetTrowel() => Stock.Trowel = ItemValue;

    [Option("Sets the rakes to ItemValue.")]
    public void SetRake() => Stock.Rake = ItemValue;

    [Option("Sets the water pipes to ItemValue.")]
    public void SetWaterPipe() => Stock.WaterPipe = ItemValue;

    /// <summary>
    /// This number is kept outside the MetaInventory.
    /// </summary>
    [Option("Sets the fair's collected blossoms to ItemValue.")]
    public void SetCollectedCurrency() => CurrencyCollectionPref.CurrencyCollectedPoint = ItemValue;

    /// <summary>
    /// Only adds one; the maximum has to be applied by the Heart property.
    /// </summary>
    [Option("Adds one heart, up to the maximum.")]
    public void IncreaseHeart() => Stock.Heart++;

    [Option("Takes one heart away.")]
    public void DecreaseHeart() => Stock.Heart--;

    [Option("Adds 30 minutes of endless hearts.")]
    public void Add30MinInfiniteHeart() => Stock.AddInfinityTime(30);

    [Option("Ends endless hearts.")]
    public void ClearInfiniteHeart() => Stock.ClearInfinitHeart();

    [Option("Makes ItemValue the next level to play.")]
    public void SetLastLevel() => Stock.LastLevel = ItemValue;

    /// <summary>
    /// An ItemValue of 3 gives tier 3, and 20 gives tier 7; the limit is applied in SODatabase.
    /// </summary>
    [Option("Sets the player's tier as a buyer to ItemValue, or to 7 if that is less.")]
    public void SetUserValueForced() => Shop.SODatabase.SetUserValueForced(ItemValue);
}
