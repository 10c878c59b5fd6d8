using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// A bottle that covers two cells and collects cleared tiles of one colour. When it is full, its cork flies across the board and clears
/// everything in its way.
/// </summary>
[Tile(RuntimeTileType.SoftDrink)]
public sealed class SoftDrink : BigItem, IBottle
{
    const double FillSeconds = .25, EmptySeconds = .7, SecondsBetweenFizzes = 3, SecondsBeforePop = .3;
    const double FirstCellSeconds = .07, CellSeconds = .04;  // how long the cork needs for the first cell and for each further one
    const float CountOffset = .17f;  // from the middle of the bottle towards its neck
    SoftDrinkDirection direction;
    Puppet motion = null!;
    BottleLook bottle = null!;
    Label countLabel = null!;
    int neededTiles = 1, collectedTiles;
    double nextFizzTime;
    bool isLaunched;

    public override int BaseSortingLayer => 11;
    public override int HitsLeft => RemainingTiles;

    public ItemType CollectItemType { get; private set; }
    public int ItemOrder { get; private set; }
    public int RemainingTiles => Math.Max(0, neededTiles - collectedTiles);
    public Vector3 Centre => Content.WorldPosition;

    MatchType CollectedColour =>
        CoreTypeHelper.IsSolidColorType(CollectItemType) ? CoreTypeHelper.ColourOfPlainTile(CollectItemType) : MatchType.Yellow;
    (int X, int Y) StepToNeck => StepToNeckOf(direction);

    /// <summary>The step from the bottle's own cell to the cell with its neck.</summary>
    internal static (int X, int Y) StepToNeckOf(SoftDrinkDirection direction) => direction switch
    {
        SoftDrinkDirection.LeftToRight => (1, 0),
        SoftDrinkDirection.RightToLeft => (-1, 0),
        _ => (0, -1),
    };

    /// <summary>The direction in which the bottle's neck points. Cells count y downwards, but positions count it upwards.</summary>
    Vector3 Forward => new(StepToNeck.X, -StepToNeck.Y, 0);

    protected override IReadOnlyList<(int X, int Y)> OtherCells => [StepToNeck];
    protected override Vector3 ContentOffset => Forward * .5f;

    protected override void Created()
    {
        base.Created();
        // The puppet doesn't show the bottle, it only moves it: the bottle hangs on the puppet's bone "base".
        motion = new SceneObject("motion", Content).Add(new Puppet("soda"));
        bottle = new SceneObject("bottle", motion.Follower("base")).Add(new BottleLook());
        var count = new SceneObject("count", bottle.Object);
        countLabel = count.Add(new Label
        {
            Size = 44, Colour = SkiaSharp.SKColors.White, OutlineColour = new(0x5A, 0x2E, 0x3E), OutlineWidth = 6, Order = 1,
        });
    }

    public override void SetUp(RuntimeCellInfo info)
    {
        direction = info.DrinkDirection;
        CollectItemType = info.DrinkItemType != ItemType.None ? info.DrinkItemType : ItemType.SolidColorYellow;  // yellow if none is given
        neededTiles = Math.Max(1, info.DrinkTotalItemCollect);
        ItemOrder = info.DrinkOrder;
        string pictureSuffix = direction switch
        {
            SoftDrinkDirection.LeftToRight => "-right",
            SoftDrinkDirection.RightToLeft => "-left",
            _ => "",
        };
        bottle.Show($"soda-{CollectedColour.ColourName()}{pictureSuffix}");

        RotateAnimations();
        Content.Position = ContentOffset;
        countLabel.Object.Position = Forward * CountOffset;
        ShowCount();
        Grid.Bottles.Add(this);
    }

    /// <summary>The animations move an upright bottle. For a lying bottle, this rotates the movement but not the picture.</summary>
    void RotateAnimations()
    {
        int angle = -90 * StepToNeck.X;  // StepToNeck.X is 0 for an upright bottle, and 1 or -1 for a lying one
        motion.Object.Angle = angle;
        bottle.Object.Angle = -angle;  // the bottle hangs on the motion and would turn with it
    }

    void ShowCount() => countLabel.Text = RemainingTiles > 0 ? Foundation.PersianUtil.ToLocalizeNumbers(RemainingTiles) : "";

    /// <summary>Hits do nothing. Only cleared tiles of the bottle's colour fill it.</summary>
    public override void Hit(HitType type, MatchType colour) { }

    public void CollectItem()
    {
        if (isLaunched) return;  // the tile was already flying when the bottle got full
        collectedTiles++;
        ShowCount();
        PlayFizz();
        double fillLevel = Math.Min(1, collectedTiles / (double)neededTiles);
        ChangeFillLevelTo(fillLevel, FillSeconds);
        if (RemainingTiles == 0) Begin(Launch());
        else motion.Play("Gulp");
    }

    void ChangeFillLevelTo(double goal, double seconds) =>
        Object.Animate(read: () => bottle.FillLevel, write: value => bottle.FillLevel = (float)value, goal, seconds);

    /// <summary>Plays the sound and the effect of filling, but only once for all tiles of a group.</summary>
    void PlayFizz()
    {
        if (Clock.Time < nextFizzTime) return;
        nextFizzTime = Clock.Time + SecondsBetweenFizzes;
        Grid.PlaySound("SOFA_FILL");
        Grid.Visuals.PlayEffect("fizz", Object.Position + ContentOffset);
    }

    IEnumerator<Wait> Launch()
    {
        isLaunched = true;
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        Grid.Bottles.Delete(this);
        Grid.PlaySound("SODA_OPEN");
        using var fallLock = Grid.FallManager.FallBlocker.Hold(this);  // nothing starts to fall
        SortingOrder = 3500;
        motion.Play("1");  // the bottle swells
        yield return Wait.Seconds(SecondsBeforePop);
        yield return Wait.Frame;  // shows the fully swollen bottle for one frame
        motion.Play("Shake");
        // The bottle is two cells long, and its position is the middle of the first one.
        var endOfNeck = Object.Position + 1.5f * Forward;
        Grid.Visuals.PlayEffect("cork-pops", endOfNeck);
        yield return Wait.For(ShootCork(X + StepToNeck.X, Y + StepToNeck.Y));
        Burst("splash");
        RemoveForceWithoutTargetCheck();  // no level has bottles as a target
    }

    /// <summary>Lets the cork fly from the neck to the edge of the board, and hits each cell on its way.</summary>
    IEnumerator<Wait> ShootCork(int neckX, int neckY)
    {
        var (stepX, stepY) = StepToNeck;  // the cork flies on in the same direction, cell by cell
        var cork = new SceneObject("cork", Grid.BoardRoot) { Position = Grid.PositionAt(neckX, neckY) };
        cork.Add(new Sprite { Picture = bottle.Cork, Order = 3600 });
        bottle.Cork = null;  // it is no longer in the bottle
        var lightTrail = LightTrail.Behind(cork, Grid, CollectedColour);
        ChangeFillLevelTo(0, EmptySeconds);
        for (int distance = 1; ; distance++)
        {
            int x = neckX + distance * stepX;
            int y = neckY + distance * stepY;
            double seconds = distance == 1 ? FirstCellSeconds : CellSeconds;
            cork.MoveTo(Grid.PositionAt(x, y), seconds).With(Ease.Linear);
            yield return Wait.Seconds(seconds);
            var cell = Grid.GetCellAt(x, y);
            if (cell == null) break;
            cell.Hit(HitType.ForceToDestructItem);
            Grid.Visuals.PlayEffect("fizz", cell.Position);
        }
        lightTrail.Fade();

        // The cork has left the board, and flies on until it is out of sight.
        cork.MoveTo(cork.Position + 9 * Forward, .3).OnEnd(cork.Destroy);
        yield return Wait.Seconds(.3);
    }
}
