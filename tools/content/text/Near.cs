namespace Wemble.ContentBuilder;

/// <summary>Finds what a mistyped name may have meant.</summary>
static class Near
{
    /// <summary><c>; did you mean 'door'?</c>, or nothing when no name comes close.</summary>
    public static string Offer(string wrong, IEnumerable<string> names)
    {
        var near = names.Select(n => (Name: n, Far: Distance(wrong, n))).Where(n => n.Far <= Math.Max(2, wrong.Length / 3))
            .OrderBy(n => n.Far).ThenBy(n => n.Name, StringComparer.Ordinal).Take(3).Select(n => $"'{n.Name}'").ToList();
        return near.Count == 0 ? "" : $"; did you mean {string.Join(" or ", near)}?";
    }

    static int Distance(string a, string b)
    {
        int[] row = [.. Enumerable.Range(0, b.Length + 1)];
        for (int i = 1; i <= a.Length; i++)
        {
            int corner = row[0];
            row[0] = i;
            for (int j = 1; j <= b.Length; j++)
            {
                int replaced = corner + (a[i - 1] == b[j - 1] ? 0 : 1);
                corner = row[j];
                row[j] = Math.Min(replaced, Math.Min(row[j], row[j - 1]) + 1);
            }
        }
        return row[^1];
    }
}
