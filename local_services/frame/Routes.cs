namespace Wemble.LocalServices;

/// <summary>
/// Collects the routes of all features. Each route belongs to a group, which says who may call it. A path without a slash at its start gets
/// the prefix <see cref="Api"/>.
/// </summary>
sealed class Routes
{
    public const string Api = "/v1/api/";

    public List<Route> All { get; } = [];

    /// <summary>Requests need an access token. The handlers can have a parameter of type <see cref="Player"/>.</summary>
    public Group Players => new(this, Callers.Players);

    /// <summary>Requests need a session of the game server. The handlers can have a parameter of type <see cref="GameUser"/>.</summary>
    public Group GameUsers => new(this, Callers.GameUsers);

    /// <summary>Everybody may send these requests.</summary>
    public Group Open => new(this, Callers.Anyone);

    /// <summary>Pages for the browser, see <see cref="Page"/>.</summary>
    public Group Pages => new(this, Callers.Browsers);

    public sealed class Group(Routes routes, Callers callers)
    {
        public Route MapGet(string path, Delegate handler) => Map("GET", path, handler);
        public Route MapPost(string path, Delegate handler) => Map("POST", path, handler);
        public Route MapPut(string path, Delegate handler) => Map("PUT", path, handler);

        public Route Map(string method, string path, Delegate handler)
        {
            var route = new Route(method, path.StartsWith('/') ? path : Api + path, callers, handler);
            routes.All.Add(route);
            return route;
        }
    }
}

enum Callers { Players, GameUsers, Anyone, Browsers }
