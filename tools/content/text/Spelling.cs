namespace Wemble.ContentBuilder;

/// <summary>Suggests the right name for a misspelt one.</summary>
static class Spelling
{
    const int MaxSuggestions = 3;

    /// <returns>An ending for an error message, like <c>; did you mean 'door'?</c>. Empty if no known name is similar.</returns>
    public static string Suggest(string misspelt, IEnumerable<string> knownNames)
    {
        int maxDistance = Math.Max(2, misspelt.Length / 3);
        var suggestions = knownNames
            .Select(name => (Name: name, Distance: Distance(misspelt, name)))
            .Where(candidate => candidate.Distance <= maxDistance)
            .OrderBy(candidate => candidate.Distance).ThenBy(candidate => candidate.Name, StringComparer.Ordinal)
            .Take(MaxSuggestions)
            .Select(candidate => $"'{candidate.Name}'")
            .ToList();
        return suggestions.Count == 0 ? "" : $"; did you mean {string.Join(" or ", suggestions)}?";
    }

    /// <summary>The Levenshtein distance: how many letters must be added, removed or replaced to turn one text into the other.</summary>
    static int Distance(string a, string b)
    {
        // distances[i, j] is the distance between the first i letters of a and the first j letters of b.
        int[,] distances = new int[a.Length + 1, b.Length + 1];
        for (int i = 0; i <= a.Length; i++) distances[i, 0] = i;
        for (int j = 0; j <= b.Length; j++) distances[0, j] = j;
        for (int i = 1; i <= a.Length; i++)
        {
            for (int j = 1; j <= b.Length; j++)
            {
                int ifRemoved = distances[i - 1, j] + 1;
                int ifAdded = distances[i, j - 1] + 1;
                int ifReplaced = distances[i - 1, j - 1] + (a[i - 1] == b[j - 1] ? 0 : 1);
                distances[i, j] = Math.Min(ifReplaced, Math.Min(ifRemoved, ifAdded));
            }
        }
        return distances[a.Length, b.Length];
    }
}
