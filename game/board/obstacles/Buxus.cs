namespace Wemble.Board;

/// <summary>Grass. After a move that has cleared no grass, one of the tiles beside the grass turns into grass.</summary>
[Tile(RuntimeTileType.Buxus, Pooled = 30)]
public sealed class Buxus : CellContent
{
    Puppet grass = null!;

    public override bool CanFall => false;
    public override int BaseSortingLayer => 11;

    protected override void Created()
    {
        base.Created();
        grass = Content.Add(new Puppet("grass"));
    }

    public override void OnItemCreated()
    {
        base.OnItemCreated();
        Grid.BuxusController.Add(this);
    }

    public override void Disappear()
    {
        Grid.BuxusController.Remove(this);
        base.Disappear();
    }

    /// <summary>Plays the animation of grass that has just grown. Some names in the code call the grass jelly.</summary>
    public void ShowJellySpreadAnim()
    {
        Grid.Visuals.PlayEffect("grass-grows", Object.Position);
        BringToFront(seconds: grass.Length("Creation"));
        grass.Play("Creation", loop: false);
        grass.Queue("wind", loop: true);
    }

    public override void PlayHitAudio() => Grid.PlaySound("GRASS_ELIMINATION");

    public override void Hit(HitType type, MatchType colour)
    {
        bool canCutGrass = type is HitType.NeighbourItem or HitType.SpecialItem or HitType.ForceToDestructItem;
        if (!canCutGrass) return;
        Grid.PlaySound("GRASS_ELIMINATION");
        Burst("grass-cut");
        RemoveSelf();
    }

    public override void DestroyWithDelay() => ReturnToPoolWhenHidden();
}
