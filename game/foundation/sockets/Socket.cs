namespace Wemble.Foundation;

/// <summary>
/// A list of callbacks that belongs to a lower room. Features add their callbacks (the "plugs"), so the lower room can call the features
/// without naming them. A plug can't be removed: it stays as long as its socket exists.
/// </summary>
/// <param name="order">The features whose plugs are called first, in this order. All others follow, ordered by their number.</param>
public sealed class Socket<T>(params FeaturesType[] order)
{
    readonly List<(int Rank, T Plug)> plugs = [];

    /// <summary>All plugs, in the order in which they are called.</summary>
    public IEnumerable<T> InOrder => plugs.Select(plugged => plugged.Plug);

    /// <summary>Adds a plug. Several plugs of one feature are called in the order in which they were added.</summary>
    public void Add(FeaturesType feature, T plug)
    {
        int place = Array.IndexOf(order, feature);
        int rank = place >= 0 ? place : order.Length + (int)feature;
        int index = plugs.FindLastIndex(other => other.Rank <= rank) + 1;
        plugs.Insert(index, (rank, plug));
    }
}

/// <summary>
/// Calls the plugs of a <see cref="Socket{T}"/>. If one plug throws an exception, it is reported, and the others are still called.
/// </summary>
public static class FeatureCallbacks
{
    /// <summary>Calls all plugs, in order.</summary>
    public static void CallAll(this Socket<Action> socket)
    {
        foreach (var plug in socket.InOrder) Try(plug);
    }

    /// <summary>Calls all plugs with this argument, in order.</summary>
    public static void CallAll<T>(this Socket<Action<T>> socket, T argument)
    {
        foreach (var plug in socket.InOrder) Try(() => plug(argument));
    }

    /// <summary>
    /// Returns what the plugs return, without nulls. Each plug is called only when the caller reaches its result: with
    /// <c>GetAll().FirstOrDefault()</c>, the plugs after the first result aren't called.
    /// </summary>
    public static IEnumerable<T> GetAll<T>(this Socket<Func<T?>> socket) where T : class =>
        socket.InOrder.Select(plug => Try(plug)).OfType<T>();

    public static IEnumerable<T> GetAll<T>(this Socket<Func<T?>> socket) where T : struct =>
        socket.InOrder.Select(plug => Try(plug)).OfType<T>();

    /// <summary>Calls the plugs until one returns true.</summary>
    public static bool AnySaysYes(this Socket<Func<bool>> socket) => socket.InOrder.Any(plug => Try(plug));

    /// <summary>
    /// Calls one plug, that is, a feature's callback. If it throws an exception, that is reported, and null or false is returned.
    /// </summary>
    public static T? Try<T>(Func<T> plug)
    {
        try { return plug(); }
        catch (Exception e)
        {
            Run.Current.Report(e, "a feature's plug");
            return default;
        }
    }

    /// <summary>Calls one plug. An exception is reported.</summary>
    public static void Try(Action plug) => Try(() =>
    {
        plug();
        return true;
    });
}
