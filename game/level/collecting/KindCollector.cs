using Wemble.Board;
using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Level;

/// <summary>Counts one kind of cleared items for a contest, beside the level's targets, and shows what each move brought.</summary>
/// <param name="kind">None: there is no such contest now.</param>
/// <param name="countsInBonusTime">Whether what explodes after the win still counts.</param>
public sealed class KindCollector(Grid grid, ItemType kind, bool countsInBonusTime) : ICollector
{
    const double RiseSeconds = 1;
    int inThisTurn;

    public ItemType Kind { get; } = kind;
    public int TotalItemCollected { get; private set; }
    public bool IsActive => Kind != ItemType.None;

    /// <summary>The win's bonus time begins.</summary>
    public bool IsBonusTime { get; set; }

    public void Collect(CellContent item)
    {
        if (!IsActive || item.ItemType != Kind || (IsBonusTime && !countsInBonusTime)) return;
        TotalItemCollected++;
        inThisTurn++;
    }

    public void FinishTurn(Cell? reference)
    {
        if (inThisTurn > 0 && reference != null) ShowAmount(reference, inThisTurn);
        inThisTurn = 0;
    }

    /// <summary>The player gave up: nothing of this try counts.</summary>
    public void ClearCollectedItem() => TotalItemCollected = inThisTurn = 0;

    void ShowAmount(Cell from, int amount)
    {
        var floater = new SceneObject("collected", grid.Items) { Position = from.Position };
        var fade = floater.Add(new Block { Order = 1300, Fade = 0 });
        new SceneObject("icon", floater) { Position = new(-.3f, 0, 0), Scale = new(.55f, .55f, 1) }
            .Add(new Sprite { Picture = grid.Run.Get<SpriteContainer>().GetSpriteByType(Kind) });
        new SceneObject("amount", floater) { Position = new(.3f, 0, 0) }
            .Add(new Label { Text = $"{amount}", Size = 64, Colour = Ui.Theme.White, Edge = Ui.Theme.Ink, EdgeWidth = 6 });
        floater.MoveTo(from.Position + new System.Numerics.Vector3(0, .7f, 0), RiseSeconds);
        floater.Sequence()
            .Then(floater.Value(0, 1, .1, alpha => fade.Fade = (float)alpha))
            .At(.8, floater.Value(1, 0, .2, alpha => fade.Fade = (float)alpha))
            .Then(floater.Destroy);
    }
}
