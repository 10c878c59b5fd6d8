namespace Wemble.Shop;

public enum StoreStep
{
    Connect,
    Query,
    Purchase,
    Consume,

    /// <summary>The game asks whether an order was paid.</summary>
    Ask,
}

/// <summary>
/// What can go wrong with a step of a stand-in store. If the store refuses or hangs, the step isn't done. If it answers late or twice, the
/// step is done as usual.
/// </summary>
public enum StoreTrouble { None, Refuses, Hangs, AnswersLate, AnswersTwice }

/// <summary>Causes troubles in the stand-in stores. Tests and the developers' panel use it.</summary>
public sealed class StoreSwitches
{
    readonly Dictionary<StoreStep, StoreTrouble> troubles = [];

    /// <summary>Pays without showing the payment sheet to the player.</summary>
    public bool PaysWithoutSheet { get; set; }

    /// <summary>Cancels every purchase. It only counts together with <see cref="PaysWithoutSheet"/>.</summary>
    public bool Cancels { get; set; }

    /// <summary>Behaves like the many real libraries that can't be asked whether an order was paid.</summary>
    public bool CannotAskAboutOrders { get; set; }

    public StoreTrouble this[StoreStep step]
    {
        get => troubles.GetValueOrDefault(step);
        set => troubles[step] = value;
    }
}
