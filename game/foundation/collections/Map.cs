namespace Wemble.Foundation.Collections;

/// <summary>
/// A dictionary that also keeps its keys and values in two lists, which can be edited. Call <see cref="RebuildDictionary"/> after that.
/// </summary>
public sealed class Map<TKey, TValue> where TKey : notnull
{
    public List<TKey> KeysList { get; set; } = [];
    public List<TValue> ValuesList { get; set; } = [];
    public Dictionary<TKey, TValue> DictionaryData { get; set; } = [];

    public void Add(TKey key, TValue value)
    {
        DictionaryData.Add(key, value);
        KeysList.Add(key);
        ValuesList.Add(value);
    }

    public void Remove(TKey key)
    {
        if (!DictionaryData.Remove(key)) throw new KeyNotFoundException($"The map has no key '{key}'.");
        int index = KeysList.IndexOf(key);
        if (index < 0) return;  // the caller has removed the key from the list
        KeysList.RemoveAt(index);
        if (index < ValuesList.Count) ValuesList.RemoveAt(index);  // by its index, because other keys may have an equal value
    }

    public bool ContainsKey(TKey key) => DictionaryData.ContainsKey(key);
    public bool ContainsValue(TValue value) => DictionaryData.ContainsValue(value);

    public void Clear()
    {
        DictionaryData.Clear();
        KeysList.Clear();
        ValuesList.Clear();
    }

    /// <summary>Fills the dictionary from the two lists. Stops at the first key that has no value or occurs twice.</summary>
    public void RebuildDictionary()
    {
        DictionaryData.Clear();
        for (int i = 0; i < KeysList.Count; i++)
        {
            if (i < ValuesList.Count && DictionaryData.TryAdd(KeysList[i], ValuesList[i])) continue;
            Run.Current.Note("KeysList.Count is not equal to ValuesList.Count. It shouldn't happen!");  // or a key occurs twice
            return;
        }
    }
}
