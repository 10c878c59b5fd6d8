namespace Wemble.Map;

/// <summary>The configuration table of one map feature. It has a row for each element that uses the feature.</summary>
public interface IMapFeatureRepository : IConfig
{
    void Initialize();
    bool Contains(string element);
}

/// <typeparam name="T">The value that the feature gets for an element.</typeparam>
public abstract class MapFeatureRepository<T> : IMapFeatureRepository
{
    Dictionary<string, T>? valueByElement;

    protected abstract IEnumerable<(string Element, T Value)> Rows();

    /// <summary>Whether the last row counts if an element has several rows. Otherwise several rows are an error.</summary>
    protected virtual bool LaterRowWins => false;

    Dictionary<string, T> ValueByElement
    {
        get
        {
            if (valueByElement == null) Initialize();  // no feature has done it, for example for the table of the tutorials
            return valueByElement!;
        }
    }

    /// <summary>Fills the table with all rows.</summary>
    public virtual void Initialize()
    {
        valueByElement = [];
        foreach (var (element, value) in Rows())
        {
            if (LaterRowWins) valueByElement[element] = value;
            else if (!valueByElement.TryAdd(element, value)) throw new InvalidDataException($"{GetType().Name} lists '{element}' twice.");
        }
    }

    public bool Contains(string element) => ValueByElement.ContainsKey(element);

    public T GetConfigFromFeatureRepository(string element)
    {
        if (ValueByElement.TryGetValue(element, out var value)) return value;
        throw new KeyNotFoundException($"{GetType().Name} has no row for '{element}'.");
    }

    public void DeleteElement(string element) => ValueByElement.Remove(element);
}

/// <summary>A table without values: it only lists the elements that use the feature.</summary>
public abstract class MapElementList : MapFeatureRepository<bool>
{
    protected abstract IEnumerable<string> Elements();
    protected sealed override IEnumerable<(string, bool)> Rows() => Elements().Select(element => (element, true));
}
