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
        // Before each round, row[j] is the distance between the first i - 1 letters of a and the first j letters of b.
        int[] row = [.. Enumerable.Range(0, b.Length + 1)];
        for (int i = 1; i <= a.Length; i++)
        {
            int diagonal = row[0];
            row[0] = i;
            for (int j = 1; j <= b.Length; j++)
            {
                int replaced = diagonal + (a[i - 1] == b[j - 1] ? 0 : 1);
                diagonal = row[j];
                row[j] = Math.Min(replaced, Math.Min(row[j], row[j - 1]) + 1);
            }
        }
        return row[^1];
    }
}
