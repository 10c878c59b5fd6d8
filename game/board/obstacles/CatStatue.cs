using Wemble.Level;

namespace Wemble.Board;

/// <summary>A cat under three layers of stone. Only specials break the stone. Then the cat flies to the target panel.</summary>
[Tile(RuntimeTileType.CatStatue)]
public sealed class CatStatue : BigItem
{
    const int StoneLayers = 3;
    HitCooldown cooldown = new(frames: 29);  // after a hit, the next one counts from the thirtieth frame on
    Puppet statue = null!;
    int lostLayers;

    public override int HitsLeft => StoneLayers - lostLayers;

    protected override void Created()
    {
        base.Created();
        statue = Content.Add(new Puppet("cat-statue"));
    }

    /// <summary>The level gives the stage of the statue, from 1 for all of the stone to 3.</summary>
    public override void SetUp(RuntimeCellInfo info)
    {
        lostLayers = info.LayerCount is >= 1 and <= StoneLayers ? info.LayerCount - 1 : 0;
        ShowLayers();
    }

    void ShowLayers() => statue.Play($"{lostLayers + 1}");

    public override void Hit(HitType type, MatchType colour)
    {
        if (lostLayers >= StoneLayers) return;
        if (type == HitType.ForceToDestructItem) Begin(Leave());
        else if (cooldown.TryStart(Clock) && type == HitType.SpecialItem) LoseLayer();
    }

    void LoseLayer()
    {
        lostLayers++;
        if (lostLayers == StoneLayers)
        {
            Begin(Leave());
            return;
        }
        Grid.PlaySound("WOOD_BOX_LAYER");
        Crumble();
        Jolt(wider: .08f, flatter: .06f, seconds: .3);
        ShowLayers();
    }

    void Crumble()
    {
        Grid.PlaySound("STONE");
        Grid.Visuals.PlayEffect("stone-chips", Object.Position + ContentOffset);
    }

    IEnumerator<Wait> Leave()
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        lostLayers = StoneLayers;  // no layer is left, so further hits do nothing
        Crumble();
        SetCurrentCell(null);
        if (CountsForTarget)
        {
            statue.Play("Out");
            yield return Wait.For(CarryToTarget("Cat"));
        }
        else yield return Wait.For(BurstAndWait("puff"));
        RemoveAfterAnimation();
    }
}
