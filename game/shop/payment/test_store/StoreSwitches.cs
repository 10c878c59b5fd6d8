namespace Wemble.Shop;

public enum StoreStep { Connect, Query, Purchase, Consume, Ask }

/// <summary>Refusing or hanging, a step is not done. Late or twice it is, and only its answer goes wrong.</summary>
public enum StoreTrouble { None, Refuses, Hangs, AnswersLate, AnswersTwice }

/// <summary>Trouble on purpose for the stand-in stores: for tests and the developer's panel.</summary>
public sealed class StoreSwitches
{
    readonly Dictionary<StoreStep, StoreTrouble> troubles = [];

    /// <summary>The player says yes without being asked.</summary>
    public bool PaysWithoutSheet { get; set; }

    /// <summary>Then they say no.</summary>
    public bool Cancels { get; set; }

    /// <summary>As the library of many a store: nobody can ask it what became of an order.</summary>
    public bool HasNoQuestion { get; set; }

    public StoreTrouble this[StoreStep step]
    {
        get => troubles.GetValueOrDefault(step);
        set => troubles[step] = value;
    }
}
