namespace Wemble.Foundation;

/// <summary>
/// Stores the objects behind the static locators <c>MainContainer</c>, <c>CoreContainer</c> and <c>MetaContainer</c>. The run holds one
/// slot for each pair of locator and type. A destroyed object reads as null.
/// </summary>
static class Shared<TLocator>
{
    sealed class Holder<T> where T : class
    {
        public Slot<T> Slot;
    }

    public static T? Get<T>() where T : class => Run.Current.Get<Holder<T>>().Slot.Value;

    /// <summary>Returns the object in the slot. If the slot is empty, creates the object.</summary>
    public static T GetOrCreate<T>() where T : class, new()
    {
        var holder = Run.Current.Get<Holder<T>>();
        if (holder.Slot.Value is { } existing) return existing;
        var created = new T();
        holder.Slot.Value = created;
        return created;
    }

    public static void Put<T>(T? value) where T : class => Run.Current.Get<Holder<T>>().Slot.Value = value;

    /// <summary>Puts the object into the slot if the slot is empty.</summary>
    /// <returns>False if the slot already holds an object.</returns>
    public static bool TryPut<T>(T value) where T : class
    {
        if (Get<T>() != null) return false;
        Put(value);
        return true;
    }
}

/// <summary>
/// Stands for <see cref="MainContainer"/> in <see cref="Shared{TLocator}"/>, because a static class can't be a type argument.
/// </summary>
sealed class Main;
