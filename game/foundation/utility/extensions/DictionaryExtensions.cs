using System.Text.RegularExpressions;

namespace Tavrin.Base.Utility.Extensions;

/// <summary>Finds dictionary entries by a pattern for their keys. In a pattern, * stands for any text and ? for one character.</summary>
public static class DictionaryExtensions
{
    public static Dictionary<string, T> FindElementsByMatchingKeys<T>(this IDictionary<string, T> dictionary, string pattern)
    {
        string expression = Regex.Escape(pattern).Replace(@"\*", ".*").Replace(@"\?", ".");
        var regex = new Regex($"^{expression}$", RegexOptions.Singleline);
        return dictionary.Where(entry => regex.IsMatch(entry.Key)).ToDictionary();
    }

    public static void RemoveElementsByMatchingKeys<T>(this IDictionary<string, T> dictionary, string pattern)
    {
        foreach (string key in dictionary.FindElementsByMatchingKeys(pattern).Keys) dictionary.Remove(key);
    }

    public static void SetValue(this IDictionary<string, string> dictionary, string key, string value) => dictionary[key] = value;
}
