namespace Wemble.Stage;

/// <summary>What became of a spree.</summary>
sealed class Accounts(int seed)
{
    const string Mark = "! ";

    public int Seed => seed;
    public int Paid { get; set; }
    public int Consumed { get; set; }
    public int Granted { get; set; }

    /// <summary>Of which no game was told: a store that can't be asked gives them back.</summary>
    public int Unheard { get; set; }

    /// <summary>The sellers whose goods have come, one after the other.</summary>
    public List<string> Come { get; } = [];

    /// <summary>All that happened, for whoever follows a mistake.</summary>
    public List<string> Story { get; } = [];

    public void Mistake(string what) => Story.Add(Mark + what);
    public IEnumerable<string> Mistakes => Story.Where(line => line.StartsWith(Mark, StringComparison.Ordinal));
    public bool AreEven => (Paid, Paid) == (Consumed, Granted) && !Mistakes.Any();
}
