namespace Wemble.Foundation;

/// <summary>
/// A configuration that ships with the game and that the server may replace: ask <see cref="TryToGetConfigFromAbTestRepo"/> for
/// the one that counts. A replacement that can't be used is as good as none.
/// </summary>
public abstract class AbTestable<T> where T : AbTestable<T>
{
    T? fromServer;

    /// <summary>The name of the configuration at the server. SAVE: replacements are stored under it.</summary>
    public abstract string GetKey();

    protected virtual bool ConfigIsValid(T config) => true;
    private protected abstract bool IsParsedOnce { get; }

    /// <summary>What to write into the configuration of a group of players, so that they get this one.</summary>
    public string GenerateJson() => $"\"{GetKey()}\":{Host.StoredJson.Write((T)this)}";

    public T TryToGetConfigFromAbTestRepo()
    {
        var entry = ABTestRepository.AbTestableConfig(GetKey());
        if (!entry.IsThere) fromServer = null;
        else if (!IsParsedOnce || fromServer == null) fromServer = Read(entry.Json) is { } read && ConfigIsValid(read) ? read : null;
        return fromServer ?? (T)this;
    }

    static T? Read(string? json)
    {
        if (string.IsNullOrWhiteSpace(json)) return null;
        var read = RemoteEntry.Parse<T>(json);
        if (read == null) RemoteEntry.ReportError($"[{typeof(T).FullName}]: Failed To Load Api Server");
        return read;
    }
}

/// <summary>The server's version is read once and then stays for the run.</summary>
public abstract class CachingAbTestable<T> : AbTestable<T> where T : AbTestable<T>
{
    private protected override bool IsParsedOnce => true;
}

/// <summary>A newer version from the server counts at once.</summary>
public abstract class NormalAbTestable<T> : AbTestable<T> where T : AbTestable<T>
{
    private protected override bool IsParsedOnce => false;
}
