using Wemble.Online;

namespace Wemble.Clan;

/// <summary>Fetches and changes the player's own data, and fetches the data of other players.</summary>
public sealed class UserController(ModelsContainer models)
{
    /// <summary>
    /// Fetches the player's own data. Among them is how long the player must wait to ask for hearts again. This waiting time replaces the
    /// one that the game has stored, which may be wrong after a lost reply or a change of the clock.
    /// </summary>
    public Task<ClanFailureResponse?> RefreshMe() => RequestController.SendAndRead<User>(ClanRequests.RefreshUser(), me =>
    {
        models.Me = me;
        if (me.HeartRequestWaitSeconds is { } seconds) ClanLifeRequestTimeLocalStorage.EndTime = Run.Current.Clock.Utc.AddSeconds(seconds);
    });

    public Task<ClanFailureResponse?> EditMe(string? avatar, string? profileName) => ChangeMe(ClanRequests.EditMe(avatar, profileName));
    public Task<ClanFailureResponse?> UpdateLevel(int level) => ChangeMe(ClanRequests.UpdateUserLevel(level));
    Task<ClanFailureResponse?> ChangeMe(JWTRequest request) => RequestController.SendAndRead<User>(request, me => models.Me = me);

    public Task<ClanFailureResponse?> RefreshTargetUser(string id) =>
        RequestController.SendAndRead<User>(ClanRequests.GetUserInfo(id), user => models.TargetUser = user);
}
