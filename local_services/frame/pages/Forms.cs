namespace Wemble.LocalServices;

/// <summary>The one-time values of forms: a page from elsewhere can post to this server, but can't know one.</summary>
sealed class Forms(World world)
{
    public const string FieldName = "once";

    const int MostOpen = 2000;

    readonly List<string> open = [];

    public string Issue()
    {
        lock (open)
        {
            if (open.Count == MostOpen) open.RemoveAt(0);
            open.Add(world.SecretText());
            return open[^1];
        }
    }

    public static PageRefusal IsOld => new(403, "Server/PageIsOld");

    public bool Take(Request request) => Take(request.Field(FieldName));

    public bool Take(string? value)
    {
        lock (open) return value != null && open.RemoveAll(known => World.AreSame(known, value)) > 0;
    }
}
