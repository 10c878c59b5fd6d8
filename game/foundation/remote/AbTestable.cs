namespace Wemble.Foundation;

/// <summary>
/// A configuration that is part of the game's content, and that the server can replace. <see cref="TryToGetConfigFromAbTestRepo"/> returns
/// the one to use. An unreadable or invalid replacement is ignored.
/// </summary>
public abstract class AbTestable<T> where T : AbTestable<T>
{
    T? serverReplacement;

    /// <summary>The name of the configuration at the server. SAVE: the replacement is stored with this key.</summary>
    public abstract string GetKey();

    protected virtual bool ConfigIsValid(T config) => true;

    /// <summary>Whether the replacement is read only once in a run, instead of at every call.</summary>
    private protected abstract bool ReadsReplacementOnce { get; }

    /// <summary>
    /// Returns the JSON that an author can insert into the configuration of a cohort, to give its players this configuration.
    /// </summary>
    public string GenerateJson() => $"\"{GetKey()}\":{Host.StoredJson.Write((T)this)}";

    /// <summary>Returns the server's replacement, or this configuration if there is no valid one.</summary>
    public T TryToGetConfigFromAbTestRepo()
    {
        var entry = ABTestRepository.AbTestableConfig(GetKey());
        if (!entry.IsThere)
        {
            serverReplacement = null;
            return (T)this;
        }
        if (!ReadsReplacementOnce || serverReplacement == null)
        {
            var replacement = entry.ReadReplacement<T>();
            bool isValid = replacement != null && ConfigIsValid(replacement);
            serverReplacement = isValid ? replacement : null;
        }
        return serverReplacement ?? (T)this;
    }
}

/// <summary>
/// A configuration whose replacement is read once. If the server sends a newer one, it counts from the next start of the game.
/// </summary>
public abstract class CachingAbTestable<T> : AbTestable<T> where T : AbTestable<T>
{
    private protected override bool ReadsReplacementOnce => true;
}

/// <summary>A configuration whose replacement counts as soon as the server has sent it.</summary>
public abstract class NormalAbTestable<T> : AbTestable<T> where T : AbTestable<T>
{
    private protected override bool ReadsReplacementOnce => false;
}
