using Wemble.Online;

namespace Wemble.Clan;

public sealed class UserController(ModelsContainer models)
{
    /// <summary>
    /// Fetches the player's own data. Among them is how long the player must wait to ask for hearts again. This waiting time replaces the
    /// one that the game has stored, which may be wrong after a lost reply or a change of the clock.
    /// </summary>
    public Task<ClanFailureResponse?> RefreshMe() => RequestController.Read<User>(ClanRequests.RefreshUser(), me =>
    {
        models.Me = me;
        if (me.WaitSeconds is { } seconds) ClanLifeRequestTimeLocalStorage.EndTime = Run.Current.Clock.Utc.AddSeconds(seconds);
    });

    public Task<ClanFailureResponse?> EditMe(string? avatar, string? profileName) => ReadMe(ClanRequests.EditMe(avatar, profileName));
    public Task<ClanFailureResponse?> UpdateLevel(int level) => ReadMe(ClanRequests.UpdateUserLevel(level));
    public Task<ClanFailureResponse?> RefreshTargetUser(string id) =>
        RequestController.Read<User>(ClanRequests.GetUserInfo(id), user => models.TargetUser = user);

    Task<ClanFailureResponse?> ReadMe(JWTRequest request) => RequestController.Read<User>(request, me => models.Me = me);
}

/// <summary>A reply that lists players.</summary>
sealed record PlayersReply(User?[]? players = null)
{
    public User[] All() => [.. (players ?? []).OfType<User>()];
}
