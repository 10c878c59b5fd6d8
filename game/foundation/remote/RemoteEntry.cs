namespace Wemble.Foundation;

/// <summary>One section of the configuration that the server sent, as JSON text under its own key.</summary>
/// <param name="Unreadable">What reports say of a text that does not fit.</param>
/// <param name="Empty">What they say of an empty one; null: that is no mistake.</param>
public readonly record struct RemoteEntry(string Key, string Unreadable = "Remote Json Failed To Parse: ", string? Empty = null)
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public bool IsThere => Prefs.Has(Key);

    /// <summary>Null while the server has sent none.</summary>
    public string? Json => Prefs.TextOrNull(Key);

    public void Save(string json)
    {
        Prefs.Set(Key, json);
        Prefs.Save();
    }

    public void Remove() => Prefs.Delete(Key);

    /// <summary>Null where the text is empty or does not fit: that is reported, and the feature takes its own configuration.</summary>
    public T? Read<T>() where T : class
    {
        if (Json is not { } text) return null;
        if (string.IsNullOrWhiteSpace(text))
        {
            if (Empty != null) ReportError(Empty);
            return null;
        }
        var read = Parse<T>(text);
        if (read == null) ReportUnreadable();
        return read;
    }

    /// <summary>Only words that end with a colon are followed by the text: a whole event would fill the reports.</summary>
    public void ReportUnreadable() => ReportError(Unreadable.EndsWith(": ", StringComparison.Ordinal) ? Unreadable + Json : Unreadable);

    /// <summary>The same for who counts on it: one that is absent is reported as an empty one.</summary>
    public T? ReadExpected<T>() where T : class
    {
        if (Json == null && Empty != null) ReportError(Empty);
        return Read<T>();
    }

    internal static T? Parse<T>(string text) where T : class
    {
        try { return StoredJson.Read<T>(text, wholeLists: true) is { } read && (read as IChecked)?.FindFault() == null ? read : null; }
        catch (System.Text.Json.JsonException) { return null; }
    }

    internal static void ReportError(string words) => Run.Current.Get<EventJournal>().Add(new("GameAnalytics", "Info", words));
}
