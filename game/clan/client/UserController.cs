using Wemble.Online;

namespace Wemble.Clan;

public sealed class UserController(ModelsContainer models)
{
    /// <summary>The server's wait counts, also where it has none: the reply that began it may have been lost, and the clock here may have jumped since.</summary>
    public Task<ClanFailureResponse?> RefreshMe() => RequestController.Read<User>(ClanRequests.RefreshUser(), me =>
    {
        models.Me = me;
        if (me.WaitSeconds is { } seconds) ClanLifeRequestTimeLocalStorage.EndTime = Run.Current.Clock.Utc.AddSeconds(seconds);
    });

    public Task<ClanFailureResponse?> EditMe(string? avatar, string? profileName) => ReadMe(ClanRequests.EditMe(avatar, profileName));
    public Task<ClanFailureResponse?> UpdateLevel(int level) => ReadMe(ClanRequests.UpdateUserLevel(level));
    public Task<ClanFailureResponse?> RefreshTargetUser(string id) => RequestController.Read<User>(ClanRequests.GetUserInfo(id), user => models.TargetUser = user);

    Task<ClanFailureResponse?> ReadMe(JWTRequest request) => RequestController.Read<User>(request, me => models.Me = me);
}

/// <summary>A reply that lists players.</summary>
sealed record PlayersReply(User?[]? players = null)
{
    public User[] All() => [.. (players ?? []).OfType<User>()];
}
