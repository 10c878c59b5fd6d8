namespace Wemble.Board;

/// <summary>Base class of items that lose one layer with each hit and leave the board with the last one.</summary>
/// <param name="cooldownFrames">For how many frames further clears beside the item are ignored. Specials always count.</param>
public abstract class LayeredItem(int cooldownFrames) : CellContent
{
    HitCooldown cooldown = new(cooldownFrames);

    /// <summary>How many hits the item still needs.</summary>
    public int LayerCount { get; protected set; }

    public override int HitsLeft => LayerCount;
    public override void ExtractRecent() => cooldown.StartForBrokenCover(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (type == HitType.ForceToDestructItem) HitItem();
        else if (type == HitType.SpecialItem) LoseLayer();
        else if (cooldown.TryStart(Clock) && type == HitType.NeighbourItem) LoseLayer();
    }

    void LoseLayer()
    {
        LayerCount--;
        if (LayerCount <= 0) HitItem();
        else ShowLostLayer();
    }

    /// <summary>Called when the item has lost a layer, but not the last one.</summary>
    protected abstract void ShowLostLayer();
}
