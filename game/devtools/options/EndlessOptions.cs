/*
 * Adds or ends endless boosters by passing each option straight on to the player's MetaInventory.
 */
using System.ComponentModel;
using Wemble.Inventory;

namespace Wemble.DevTools;

[Category("Infinit Inventory")]
sealed class EndlessOptions
{
    /// <summary>
    /// The option texts spell out the 15 minutes, so change them together with this number.
    /// </summary>
    const int Minutes = 15;

    /// <summary>
    /// Read anew at each use, so no option keeps an inventory that MainContainer has since
    /// replaced.
    /// </summary>
    static MetaInventory Stock => MainContainer.MetaInventory;

    [Option("Adds 15 minutes of endless rockets.")]
    public void Rocket_AddMinutes() => Stock.AddInfinityRocket(Minutes);

    [Option("Adds 15 minutes of endless bombs.")]
    public void Bomb_AddMinutes() => Stock.AddInfinityBomb(Minutes);

    [Option("Adds 15 minutes of endless pinwheels.")]
    public void PinWheel_AddMinutes() => Stock.AddInfinityPinWheel(Minutes);

    [Option("Ends endless rockets.")]
    public void Rocket_ClearInfinit() => Stock.FinishedInfinitRocket();

    [Option("Ends endless bombs.")]
    public void Bomb_ClearInfinit() => Stock.FinishedInfinitBomb();

    [Option("Ends endless pinwheels.")]
    public void PinWheel_ClearInfinit() => Stock.FinishedInfinitPinWheel();
}
