namespace Wemble.LocalServices;

/// <summary>What is behind every door: finds the route, checks size and caller, and turns refusals into replies.</summary>
static class Pipeline
{
    /// <summary>No route takes more: a door need not read further.</summary>
    public const int LargestBody = 1 << 20;

    static readonly Lazy<List<Route>> routes = new(() =>
    {
        var mapped = new Routes();
        foreach (var feature in Features.All) feature.Map(mapped);
        return mapped.All;
    });

    public static IReadOnlyList<Route> AllRoutes => routes.Value;

    public static Reply Answer(World world, Request request, bool pagesOnly = false)
    {
        Route? found = null;
        try
        {
            foreach (var route in AllRoutes)
            {
                if ((pagesOnly && route.Callers != Callers.Browsers) || route.Match(request) is not { } holes) continue;
                found = route;
                world.MendMoments();
                object? caller = Admit(world, request, route.Callers, route.TakesFormsAgain);
                if (request.Body.Length > route.LargestBody) throw new Refusal(413, "Server/TooLarge");
                return route.Answer(world, request, caller, holes);
            }
            throw Refusal.NotFound;
        }
        catch (Refusal refusal) { return (GameServerError.IsSpokenAt(request.Path) ? GameServerError.From(refusal) : refusal).ToReply(world); }
        catch (Exception e) when (!world.IsSimulated)
        {
            // The route's own words: a request's path may hold a receipt, or line breaks.
            world.Log($"{found?.Method} {found?.Path} failed: {e}");
            return Reply.Of(new { detail = "The server failed." }, 500);
        }
    }

    /// <summary>Who calls comes from the token alone.</summary>
    static object? Admit(World world, Request request, Callers callers, bool takesFormsAgain)
    {
        // A browser lets any page post to this machine, and names that page: five wrong passwords from there would lock a player out.
        if (callers != Callers.Browsers && request.Header("Origin") != null) throw new Refusal(403, "Server/BadRequest");
        if (callers == Callers.Players) return Players.Of(world, TokenKind.Access, request.Bearer) ?? throw Refusal.NotSignedIn;
        if (callers == Callers.GameUsers) return GameUsers.Of(world, TokenKind.GameSession, request.Bearer) ?? throw Refusal.NotSignedIn;
        // A newcomer asks some fifty times, for packs above all, and a hall of them may stand behind one address.
        world.Limits.Allow(request, "open", 6000, TimeSpan.FromMinutes(1));
        if (callers == Callers.Browsers && request.Method != "GET" && !takesFormsAgain && !world.Forms.Take(request)) throw Forms.IsOld;
        return null;
    }
}
