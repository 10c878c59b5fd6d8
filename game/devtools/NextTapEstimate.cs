using Wemble.Board;

namespace Wemble.DevTools;

/// <summary>
/// Predicts the board after a group is cleared, and estimates the best group that the player could tap then. Items fall into the free
/// cells, but new tiles aren't predicted, because they are random.
/// </summary>
sealed class NextTapEstimate
{
    // What lies in a cell is stored as a number: 0 to 5 are the tiles' colours, and FirstPiece + n is the piece with index n. NoKnownItem
    // is a free cell, or one into which a random tile will fall.
    const int NoKnownItem = -1, FirstPiece = 100;

    /// <summary>A piece on the board, and the value of one hit on it. It is hit when a tile beside it is cleared.</summary>
    /// <param name="NeededColour">The colour that the tile must have. Null if any colour hits the piece.</param>
    readonly record struct PieceValue(CellContent Item, double Value, MatchType? NeededColour, bool CanFall);

    readonly Grid grid;
    readonly TapEstimate tapEstimate;
    readonly double specialsFactor;
    readonly int[] currentBoard, predictedBoard;
    readonly List<PieceValue> pieces = [];

    // Reused by every estimate, because a planner makes thousands of them. Cells are stored by their index.
    readonly double[] tilesNeeded = new double[6];  // for each colour
    readonly bool[] belongsToGroup;
    readonly Stack<int> tilesToSpreadFrom = new();  // tiles of the group whose neighbours haven't been checked yet
    readonly HashSet<CellContent> hitPieces = [];

    int Rows => grid.RowCount;

    /// <param name="specialsFactor">The weight of a special that the next tap would make, from 0 to 1.</param>
    public NextTapEstimate(Grid grid, TapEstimate tapEstimate, double specialsFactor)
    {
        this.grid = grid;
        this.tapEstimate = tapEstimate;
        this.specialsFactor = specialsFactor;
        int cellCount = grid.Cells.Count;
        currentBoard = new int[cellCount];
        predictedBoard = new int[cellCount];
        belongsToGroup = new bool[cellCount];
        for (int i = 0; i < cellCount; i++) currentBoard[i] = ReadCell(grid.Cells[i]);

        // BestValueOnPredictedBoard reads predictedBoard, so the current board is copied to it.
        currentBoard.CopyTo(predictedBoard, 0);
        BestValueNow = BestValueOnPredictedBoard();
    }

    /// <summary>The value of the best group on the board as it is now.</summary>
    public double BestValueNow { get; }

    /// <summary>
    /// Describes what lies in a cell as a number: a tile by its colour, and a piece by its index in <see cref="pieces"/>, counted from
    /// <see cref="FirstPiece"/>.
    /// </summary>
    int ReadCell(Cell cell)
    {
        var item = cell.CurrentItem;
        if (item == null) return NoKnownItem;
        if (item is SolidColor tile) return (int)tile.MatchType;
        double value = tapEstimate.ValueOfHitByNeighbour(cell, out var neededColour);
        int index = pieces.Count;
        var wholeItem = item.Master;  // a large item has a part in each of its cells
        pieces.Add(new(wholeItem, value, neededColour, item.CanFall));
        return FirstPiece + index;
    }

    static bool IsTile(int item) => item is >= 0 and < FirstPiece;
    static bool IsPiece(int item) => item >= FirstPiece;
    PieceValue PieceOf(int item) => pieces[item - FirstPiece];

    /// <summary>
    /// Estimates the best group after this one is cleared. The <see cref="TapEstimate"/> must already contain this group, so that tiles
    /// which it collects aren't needed again.
    /// </summary>
    public double BestValueAfter(ChainInfo chain)
    {
        currentBoard.CopyTo(predictedBoard, 0);
        foreach (var cell in chain.Cells) predictedBoard[cell.X * Rows + cell.Y] = NoKnownItem;
        for (int x = 0; x < grid.ColCount; x++) DropColumn(firstCell: x * Rows);
        return BestValueOnPredictedBoard();
    }

    /// <summary>Lets the items of a column fall, beginning at the bottom. Items above a fixed piece stay above it.</summary>
    /// <param name="firstCell">The index of the column's top cell.</param>
    void DropColumn(int firstCell)
    {
        int landingRow = Rows - 1;
        for (int y = Rows - 1; y >= 0; y--)
        {
            int item = predictedBoard[firstCell + y];
            if (!grid.Cells[firstCell + y].IsExist || item == NoKnownItem) continue;  // nothing can fall from here
            bool isFixed = IsPiece(item) && !PieceOf(item).CanFall;
            if (isFixed)
            {
                landingRow = y - 1;
                continue;
            }
            while (landingRow > y && !grid.Cells[firstCell + landingRow].IsExist) landingRow--;  // skips missing cells
            if (landingRow > y)
            {
                predictedBoard[firstCell + landingRow] = item;
                predictedBoard[firstCell + y] = NoKnownItem;
            }
            landingRow--;
        }
    }

    double BestValueOnPredictedBoard()
    {
        CountNeededTiles();
        Array.Clear(belongsToGroup);
        double best = 0;
        for (int i = 0; i < predictedBoard.Length; i++)
        {
            if (IsTile(predictedBoard[i]) && !belongsToGroup[i]) best = Math.Max(best, MarkGroupAndEstimateValue(i));
        }
        return best;
    }

    /// <summary>Counts how many tiles of each colour the targets still need after the tap in the <see cref="TapEstimate"/>.</summary>
    void CountNeededTiles()
    {
        for (int colour = 0; colour < tilesNeeded.Length; colour++)
        {
            // The item types of the tiles follow each other in the order of their colours.
            var target = grid.Targets.TargetOf(ItemType.SolidColorYellow + colour, (MatchType)colour);
            tilesNeeded[colour] = target != null ? tapEstimate.LeftAfterTap(target) : 0;
        }
    }

    /// <summary>
    /// Marks all tiles of one colour that touch each other, beginning with this one, and estimates the value of clearing them.
    /// </summary>
    double MarkGroupAndEstimateValue(int firstTile)
    {
        int size = 0;
        int colour = predictedBoard[firstTile];  // a tile is stored as the number of its colour
        double valueOfHitPieces = 0;
        hitPieces.Clear();
        AddTileOrHitPiece(firstTile);
        while (tilesToSpreadFrom.TryPop(out int tile))
        {
            size++;

            // Cells are numbered column by column, so tile - 1 is the cell above, and tile - Rows the cell to the left.
            if (tile % Rows > 0) AddTileOrHitPiece(tile - 1);
            if (tile % Rows < Rows - 1) AddTileOrHitPiece(tile + 1);
            if (tile >= Rows) AddTileOrHitPiece(tile - Rows);
            if (tile + Rows < predictedBoard.Length) AddTileOrHitPiece(tile + Rows);
        }
        if (size < 2) return 0;

        // Tiles that no target needs count very little. Otherwise the planner would keep a large group for later again and again, and
        // never tap it.
        double neededTiles = Math.Min(size, tilesNeeded[colour]);
        double valueOfTiles = neededTiles + (size - neededTiles) * PlannerMind.ValueOfAnyTile;
        var special = ChainInfo.SpecialForSize(grid.LevelManager.CurrentLevelData.LevelNumber, size);
        return valueOfTiles + valueOfHitPieces + PlannerMind.ValueOfSpecial(special) * specialsFactor;

        // Adds the cell's tile to the group if it has the same colour. If the cell holds a piece, the group may hit it.
        void AddTileOrHitPiece(int cell)
        {
            int item = predictedBoard[cell];
            if (IsPiece(item))
            {
                var piece = PieceOf(item);
                bool isHit = piece.NeededColour == null || (int)piece.NeededColour == colour;
                if (piece.Value > 0 && isHit)
                {
                    bool isFirstHit = hitPieces.Add(piece.Item);  // a large piece can lie beside several tiles
                    if (isFirstHit) valueOfHitPieces += piece.Value;
                }
            }
            else if (item == colour && !belongsToGroup[cell])
            {
                belongsToGroup[cell] = true;
                tilesToSpreadFrom.Push(cell);
            }
        }
    }
}
