namespace Wemble.Map;

/// <summary>A feature's table: one row for each element that takes part in it.</summary>
public interface IMapFeatureRepository : IConfig
{
    void Initialize();
    bool Contains(string element);
}

/// <typeparam name="T">What the feature reads of a row.</typeparam>
public abstract class MapFeatureRepository<T> : IMapFeatureRepository
{
    Dictionary<string, T>? byElement;

    protected abstract IEnumerable<(string Element, T Value)> Rows();

    /// <summary>Else an element that is listed twice is a mistake.</summary>
    protected virtual bool LaterRowWins => false;

    Dictionary<string, T> ByElement
    {
        get
        {
            if (byElement == null) Initialize();
            return byElement!;
        }
    }

    /// <summary>Reads the rows anew.</summary>
    public virtual void Initialize()
    {
        byElement = [];
        foreach (var (element, value) in Rows())
            if (LaterRowWins) byElement[element] = value;
            else if (!byElement.TryAdd(element, value)) throw new InvalidDataException($"{GetType().Name} lists '{element}' twice.");
    }

    public bool Contains(string element) => ByElement.ContainsKey(element);

    public T GetConfigFromFeatureRepository(string element) =>
        ByElement.TryGetValue(element, out var value) ? value : throw new KeyNotFoundException($"{GetType().Name} has no row for '{element}'.");

    public void DeleteElement(string element) => ByElement.Remove(element);
}

/// <summary>A table that only says who takes part.</summary>
public abstract class MapElementList : MapFeatureRepository<bool>
{
    protected abstract IEnumerable<string> Elements();
    protected sealed override IEnumerable<(string, bool)> Rows() => Elements().Select(element => (element, true));
}
