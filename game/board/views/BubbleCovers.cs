namespace Wemble.Board;

/// <summary>Shows a soap bubble over each cell that has one.</summary>
sealed class BubbleCovers(Grid grid) : Component
{
    const int OrderOverItems = 55;
    readonly Dictionary<Cell, SceneObject> bubbles = [];

    protected override void Created()
    {
        foreach (var cell in grid.Cells.Where(cell => cell.HasBubble)) bubbles[cell] = CreateBubble(cell);
    }

    /// <summary>Called when a cell has got or lost its bubble.</summary>
    public void Update(Cell cell)
    {
        if (!cell.HasBubble)
        {
            if (bubbles.Remove(cell, out var oldBubble)) oldBubble.Destroy();
            return;
        }
        if (bubbles.ContainsKey(cell)) return;
        var bubble = CreateBubble(cell);
        bubbles[cell] = bubble;
        bubble.Punch(new(.16f, -.14f, 0), .45, swings: 4);  // it wobbles
    }

    SceneObject CreateBubble(Cell cell)
    {
        const double secondsPerBreath = 2.4;
        var bubble = new SceneObject("bubble", Object) { Position = cell.Position };
        bubble.Add(new IdlePicture(Run.Get<Pictures>().Of("bubble-cover"), secondsPerBreath)
        {
            Order = OrderOverItems,
            Growth = -.05f,  // it gets a little smaller and then normal again
            SecondsAhead = Run.VisualRandom.NextDouble() * secondsPerBreath,  // so that the bubbles don't all do it at the same time
        });
        return bubble;
    }
}
