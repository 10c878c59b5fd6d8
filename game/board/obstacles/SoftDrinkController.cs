using System.Numerics;

namespace Wemble.Board;

/// <summary>A bottle on the board that takes in the tiles of one kind.</summary>
public interface IBottle
{
    ItemType CollectItemType { get; }

    /// <summary>Bottles of a kind fill one after the other, lower ones first.</summary>
    int ItemOrder { get; }
    int RemainingItems { get; }

    /// <summary>Where tiles fly in, in the world.</summary>
    Vector3 Mouth { get; }
    void CollectItem();
}

/// <summary>Knows which bottle takes a leaving tile.</summary>
public sealed class SoftDrinkController
{
    readonly List<IBottle> bottles = [];

    public void Add(IBottle bottle)
    {
        if (bottles.Contains(bottle)) return;
        int at = bottles.FindIndex(b => b.ItemOrder > bottle.ItemOrder);
        bottles.Insert(at < 0 ? bottles.Count : at, bottle);
    }

    public void Delete(IBottle bottle) => bottles.Remove(bottle);

    /// <summary>The first bottle of the kind, if it still needs something.</summary>
    public IBottle? FindBottleFor(ItemType type)
    {
        foreach (var bottle in bottles)
            if (bottle.CollectItemType == type) return bottle.RemainingItems > 0 ? bottle : null;
        return null;
    }
}
