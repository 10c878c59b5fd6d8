using System.Numerics;

namespace Wemble.Board;

/// <summary>A bottle on the board that collects cleared tiles of one type.</summary>
public interface IBottle
{
    ItemType CollectItemType { get; }

    /// <summary>If several bottles collect the same type, the one with the lowest order is filled first.</summary>
    int ItemOrder { get; }
    int RemainingTiles { get; }

    /// <summary>The world position of the bottle's middle. The tiles fly there.</summary>
    Vector3 Centre { get; }

    /// <summary>Called when a tile has arrived in the bottle.</summary>
    void CollectItem();
}

/// <summary>Finds the bottle that a cleared tile flies into.</summary>
public sealed class SoftDrinkController
{
    /// <summary>Sorted by <see cref="IBottle.ItemOrder"/>.</summary>
    readonly List<IBottle> bottles = [];

    public void Add(IBottle bottle)
    {
        if (bottles.Contains(bottle)) return;
        int next = bottles.FindIndex(other => other.ItemOrder > bottle.ItemOrder);
        bottles.Insert(next < 0 ? bottles.Count : next, bottle);
    }

    public void Delete(IBottle bottle) => bottles.Remove(bottle);

    /// <returns>The first bottle for this type of tile. Null if there is none or if it is full.</returns>
    public IBottle? FindBottleFor(ItemType type)
    {
        foreach (var bottle in bottles)
            if (bottle.CollectItemType == type) return bottle.RemainingTiles > 0 ? bottle : null;
        return null;
    }
}
