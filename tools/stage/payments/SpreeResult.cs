namespace Wemble.Stage;

/// <summary>The results of one <see cref="Spree"/>: how many payments there were, and what became of them.</summary>
sealed class SpreeResult(int seed)
{
    /// <summary>Marks the lines of <see cref="Story"/> that are mistakes.</summary>
    const string MistakeMark = "! ";

    public int Seed => seed;

    /// <summary>How many payments the store has consumed and the player has got the goods for.</summary>
    public int Sales { get; set; }

    /// <summary>
    /// Payments for which the player got nothing, because the game can't know of them: no reply has reached it, and it can't ask this
    /// store. A real store gives the money back if the payment wasn't consumed.
    /// </summary>
    public int PaidWithoutSale { get; set; }

    /// <summary>The seller of each sale whose goods the player has received.</summary>
    public List<string> SellersOfSales { get; } = [];

    /// <summary>All that happened, line by line. It helps to find the reason of a mistake.</summary>
    public List<string> Story { get; } = [];

    public void AddMistake(string what) => Story.Add(MistakeMark + what);
    public IEnumerable<string> Mistakes => Story.Where(line => line.StartsWith(MistakeMark, StringComparison.Ordinal));
    public bool IsCorrect => !Mistakes.Any();
}
