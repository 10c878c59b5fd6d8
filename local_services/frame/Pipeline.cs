namespace Wemble.LocalServices;

/// <summary>
/// Answers all requests, however they have reached the server: finds the route, checks the caller and the size, and calls the handler.
/// </summary>
static class Pipeline
{
    /// <summary>No route accepts a larger body.</summary>
    public const int MaxBodySize = 1 << 20;

    static readonly Lazy<List<Route>> routes = new(() =>
    {
        var mapped = new Routes();
        foreach (var feature in Features.All) feature.Map(mapped);
        return mapped.All;
    });

    public static IReadOnlyList<Route> AllRoutes => routes.Value;

    /// <param name="pagesOnly">Whether only pages for browsers are served.</param>
    public static Reply Answer(World world, Request request, bool pagesOnly = false)
    {
        Route? matchingRoute = null;
        try
        {
            foreach (var route in AllRoutes)
            {
                if (pagesOnly && route.Callers != Callers.Browsers) continue;
                var pathValues = route.Match(request);
                if (pathValues == null) continue;

                matchingRoute = route;
                world.CorrectFutureDates();  // stored dates lie in the future if the server's clock was set back
                object? caller = CheckCaller(world, request, route);
                if (request.Body.Length > route.MaxBodySize) throw new Refusal(413, "Server/TooLarge");
                return route.Answer(world, request, caller, pathValues);
            }
            throw Refusal.NotFound;
        }
        catch (Refusal refusal)
        {
            var answer = GameServerError.IsUsedFor(request.Path) ? GameServerError.From(refusal) : refusal;
            return answer.ToReply(world);
        }
        catch (Exception e) when (!world.IsSimulated)  // tests must notice the exception
        {
            // Not request.Path: it can contain a receipt or line breaks.
            world.Log($"{matchingRoute?.Method} {matchingRoute?.Path} failed: {e}");
            return Reply.Of(new { detail = "The server failed." }, 500);
        }
    }

    /// <summary>Finds the caller by the request's token, and refuses callers who may not use this route.</summary>
    /// <returns>
    /// A <see cref="Player"/>, or for the game server's routes a <see cref="GameUser"/>. Null for routes that everybody can use.
    /// </returns>
    static object? CheckCaller(World world, Request request, Route route)
    {
        // A page of another web site could send requests to this server, for example wrong passwords that lock a player out. Browsers add
        // the header "Origin" to such requests. The game never sends this header.
        if (route.Callers != Callers.Browsers && request.Header("Origin") != null) throw new Refusal(403, "Server/BadRequest");

        if (route.Callers == Callers.Players)
            return Players.ByToken(world, TokenKind.Access, request.BearerToken) ?? throw Refusal.NotSignedIn;
        if (route.Callers == Callers.GameUsers)
            return GameUsers.ByToken(world, TokenKind.GameSession, request.BearerToken) ?? throw Refusal.NotSignedIn;

        // The limit is high, because a newly installed game sends some fifty requests, and many players may share one address.
        world.Limits.RefuseIfTooMany(request, "open", max: 6000, TimeSpan.FromMinutes(1));

        // Each form on the server's pages contains a secret that is valid once. So other sites can't send forms to this server.
        bool hasForm = route.Callers == Callers.Browsers && request.Method != "GET";
        if (hasForm && !route.DoesHandlerCheckForm && !world.Forms.TryToUse(request)) throw Forms.OldFormRefusal;
        return null;
    }
}
