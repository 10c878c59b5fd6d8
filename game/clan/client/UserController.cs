using Wemble.Online;

namespace Wemble.Clan;

public sealed class UserController(ModelsContainer models)
{
    public Task<ClanFailureResponse?> RefreshMe() => ReadMe(ClanRequests.RefreshUser());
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
