namespace Wemble.Board;

/// <summary>The soap bubbles over covered cells.</summary>
sealed class BubbleCovers(Grid grid) : Component
{
    const int OverTheItems = 55;
    readonly Dictionary<Cell, SceneObject> bubbles = [];

    protected override void Created()
    {
        foreach (var cell in grid.Cells.Where(cell => cell.HasBubble)) bubbles[cell] = Blow(cell);
    }

    public void Show(Cell cell)
    {
        if (cell.HasBubble == bubbles.ContainsKey(cell)) return;
        if (cell.HasBubble) (bubbles[cell] = Blow(cell)).Punch(new(.16f, -.14f, 0), .45, swings: 4);
        else if (bubbles.Remove(cell, out var bubble)) bubble.Destroy();
    }

    SceneObject Blow(Cell cell)
    {
        var bubble = new SceneObject("bubble", Object) { Position = cell.Position };
        bubble.Add(new IdlePicture(Run.Get<Pictures>().Of("bubble-cover"), seconds: 2.4) { Order = OverTheItems, Swell = -.05f, Ahead = Run.VisualRandom.NextDouble() * 2.4 });
        return bubble;
    }
}
