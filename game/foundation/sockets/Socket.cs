namespace Wemble.Foundation;

/// <summary>
/// Where features plug in, so that a lower room need not name them. Features in <paramref name="order"/> come first, in that order;
/// all others by their number. One feature's plugs keep their order. Plugs are never taken out: they end with their socket.
/// </summary>
public sealed class Socket<T>(params FeaturesType[] order)
{
    readonly List<(int Rank, T Plug)> plugs = [];

    public IEnumerable<T> InOrder => plugs.Select(plugged => plugged.Plug);

    public void Add(FeaturesType feature, T plug)
    {
        int rank = Array.IndexOf(order, feature) is >= 0 and var place ? place : order.Length + (int)feature;
        plugs.Insert(plugs.FindLastIndex(other => other.Rank <= rank) + 1, (rank, plug));
    }
}

public static class Sockets
{
    public static void CallAll(this Socket<Action> socket)
    {
        foreach (var plug in socket.InOrder) Try(plug);
    }

    public static void CallAll<T>(this Socket<Action<T>> socket, T what)
    {
        foreach (var plug in socket.InOrder) Try(() => plug(what));
    }

    /// <summary>The answers that are not null; each plug is asked when its turn comes.</summary>
    public static IEnumerable<T> GetAll<T>(this Socket<Func<T?>> socket) where T : class => socket.InOrder.Select(plug => Try(plug)).OfType<T>();
    public static IEnumerable<T> GetAll<T>(this Socket<Func<T?>> socket) where T : struct => socket.InOrder.Select(plug => Try(plug)).OfType<T>();

    public static bool AnySaysYes(this Socket<Func<bool>> socket) => socket.InOrder.Any(plug => Try(plug));

    /// <summary>A feature that fails is reported and answers nothing; the others still have their turn.</summary>
    public static T? Try<T>(Func<T> plug)
    {
        try { return plug(); }
        catch (Exception e)
        {
            Run.Current.Report(e, "a feature's plug");
            return default;
        }
    }

    public static void Try(Action plug) => Try(() =>
    {
        plug();
        return true;
    });
}
