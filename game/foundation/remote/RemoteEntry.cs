namespace Wemble.Foundation;

/// <summary>One section of the configuration that the server sent. It is stored as JSON with its own key.</summary>
/// <param name="ParseError">The error message that is reported if the JSON can't be read.</param>
/// <param name="EmptyError">The error message that is reported if the section is empty. Null if that is allowed.</param>
public readonly record struct RemoteEntry(string Key, string ParseError = "Remote Json Failed To Parse: ", string? EmptyError = null)
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public bool IsThere => Prefs.Has(Key);

    /// <summary>The stored JSON. Null if the server hasn't sent this section.</summary>
    public string? Json => Prefs.TextOrNull(Key);

    public void Save(string json)
    {
        Prefs.Set(Key, json);
        Prefs.Save();
    }

    public void Remove() => Prefs.Delete(Key);

    /// <summary>
    /// Reads the section. Returns null if it is absent, empty or unreadable: then the feature uses its own configuration. Errors are
    /// reported.
    /// </summary>
    public T? Read<T>() where T : class
    {
        if (Json is not { } text) return null;
        if (string.IsNullOrWhiteSpace(text))
        {
            if (EmptyError != null) ReportError(EmptyError);
            return null;
        }
        var config = Parse<T>(text);
        if (config == null) ReportUnreadable();
        return config;
    }

    /// <summary>
    /// The same as <see cref="Read"/>, for a section that the server should always send: an absent one is reported like an empty one.
    /// </summary>
    public T? ReadExpected<T>() where T : class
    {
        if (Json == null && EmptyError != null) ReportError(EmptyError);
        return Read<T>();
    }

    /// <summary>
    /// The same as <see cref="Read"/>, for the server's replacement of a whole configuration. If it can't be read, the report names the
    /// configuration's class.
    /// </summary>
    public T? ReadReplacement<T>() where T : class =>
        (this with { ParseError = $"[{typeof(T).FullName}]: Failed To Load Api Server" }).Read<T>();

    /// <summary>Returns null if the JSON can't be read or its content has a fault (see <see cref="IChecked"/>).</summary>
    internal static T? Parse<T>(string json) where T : class
    {
        try
        {
            var config = StoredJson.Read<T>(json, refuseNullItems: true);
            bool hasFault = config is IChecked checkedConfig && checkedConfig.FindFault() != null;
            return hasFault ? null : config;
        }
        catch (System.Text.Json.JsonException) { return null; }
    }

    /// <summary>
    /// Reports that the JSON can't be read. The JSON is only added to messages that speak of it, because some sections are too long for a
    /// report.
    /// </summary>
    public void ReportUnreadable()
    {
        bool addsJson = ParseError.Contains("Json", StringComparison.Ordinal);
        ReportError(addsJson ? ParseError + Json : ParseError);
    }

    /// <summary>Sends an error message to the analytics service.</summary>
    internal static void ReportError(string message) => Run.Current.Get<EventJournal>().Add(new("GameAnalytics", "Info", message));
}
