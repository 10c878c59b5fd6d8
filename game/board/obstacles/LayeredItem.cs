namespace Wemble.Board;

/// <summary>Loses a layer to each clear beside it and to each special item, and goes with the last.</summary>
/// <param name="frames">So long one clear counts as one.</param>
public abstract class LayeredItem(int frames) : CellContent
{
    HitCooldown cooldown = new(frames);

    /// <summary>Hits it still needs.</summary>
    public int LayerCount { get; protected set; }

    public override int HitsLeft => LayerCount;
    public override void ExtractRecent() => cooldown.Restart(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (type == HitType.ForceToDestructItem) HitItem(canChangeTarget: true);
        else if (type == HitType.SpecialItem || (cooldown.TryStart(Clock) && type == HitType.NeighbourItem)) LoseLayer();
    }

    void LoseLayer()
    {
        if (--LayerCount <= 0) HitItem(canChangeTarget: true);
        else ShowLostLayer();
    }

    protected abstract void ShowLostLayer();
}
