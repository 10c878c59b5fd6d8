using System.Text.RegularExpressions;

namespace Tavrin.Base.Utility.Extensions;

/// <summary>Patterns are whole keys with wildcards: * for anything, ? for one character.</summary>
public static class DictionaryExtensions
{
    public static Dictionary<string, T> FindElementsByMatchingKeys<T>(this IDictionary<string, T> dictionary, string pattern)
    {
        var keys = new Regex($"^{Regex.Escape(pattern).Replace(@"\*", ".*").Replace(@"\?", ".")}$", RegexOptions.Singleline);
        return dictionary.Where(entry => keys.IsMatch(entry.Key)).ToDictionary();
    }

    public static void RemoveElementsByMatchingKeys<T>(this IDictionary<string, T> dictionary, string pattern)
    {
        foreach (string key in dictionary.FindElementsByMatchingKeys(pattern).Keys) dictionary.Remove(key);
    }

    public static void SetValue(this IDictionary<string, string> dictionary, string key, string value) => dictionary[key] = value;
}
