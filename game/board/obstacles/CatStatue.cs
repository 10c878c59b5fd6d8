using Wemble.Level;

namespace Wemble.Board;

/// <summary>A cat under stone: three specials free it.</summary>
[Tile(RuntimeTileType.CatStatue)]
public sealed class CatStatue : BigItem
{
    const int Layers = 3;
    HitCooldown cooldown = new(frames: 29);  // the thirtieth frame after a hit counts again
    Puppet statue = null!;

    /// <summary>Layers already knocked off.</summary>
    int layer;

    public override int HitsLeft => Layers - layer;

    protected override void Created()
    {
        base.Created();
        statue = Content.Add(new Puppet("cat-statue"));
    }

    /// <summary>The level names the stage it begins with: 1 is all stone.</summary>
    public override void SetUp(RuntimeCellInfo info)
    {
        layer = info.LayerCount is >= 1 and <= Layers ? info.LayerCount - 1 : 0;
        ShowLayer();
    }

    void ShowLayer() => statue.Play($"{layer + 1}");

    public override void Hit(HitType type, MatchType colour)
    {
        if (layer >= Layers) return;
        if (type == HitType.ForceToDestructItem) Begin(Leave());
        else if (cooldown.TryStart(Clock) && type == HitType.SpecialItem) LoseLayer();
    }

    void LoseLayer()
    {
        layer++;
        if (layer == Layers)
        {
            Begin(Leave());
            return;
        }
        Grid.PlaySound("WOOD_BOX_LAYER");
        Crumble();
        Jolt(wider: .08f, flatter: .06f, seconds: .3);
        ShowLayer();
    }

    void Crumble()
    {
        Grid.PlaySound("STONE");
        Grid.Visuals.PlayEffect("stone-chips", Object.Position + Middle);
    }

    IEnumerator<Wait> Leave()
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        layer = Layers;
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
