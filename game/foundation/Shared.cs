namespace Wemble.Foundation;

/// <summary>
/// Where the static locators (<c>MainContainer</c>, <c>CoreContainer</c>, <c>MetaContainer</c>) keep their slots: in the run,
/// one slot for each pair of locator and type. What was destroyed reads as empty.
/// </summary>
static class Shared<TLocator>
{
    sealed class Holder<T> where T : class
    {
        public Slot<T> Slot;
    }

    public static T? Get<T>() where T : class => Run.Current.Get<Holder<T>>().Slot.Value;

    /// <summary>For slots that the locator fills itself at their first use.</summary>
    public static T GetOrCreate<T>() where T : class, new()
    {
        var holder = Run.Current.Get<Holder<T>>();
        if (holder.Slot.Value is { } there) return there;
        var made = new T();
        holder.Slot.Value = made;
        return made;
    }

    public static void Put<T>(T? thing) where T : class => Run.Current.Get<Holder<T>>().Slot.Value = thing;

    /// <returns>False when a living one is there already: the caller then discards itself.</returns>
    public static bool TryPut<T>(T thing) where T : class
    {
        if (Get<T>() != null) return false;
        Put(thing);
        return true;
    }
}

/// <summary>Tells the locators apart as type arguments.</summary>
sealed class Main;
