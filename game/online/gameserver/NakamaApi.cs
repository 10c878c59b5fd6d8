/*
 * Signs players in at the game server, links more ways of signing in to their account, and reads
 * or changes that account. It keeps no state: the caller passes in the client, and whatever
 * concerns an existing account also needs a session. NakamaClientManager holds both, and catches
 * what a failed sign-in throws.
 */
using Nakama;

namespace Wemble.Online;

/// <summary>
/// Requests to the game server, which runs the rocket tournament. If the server refuses a request, the task throws an
/// <see cref="ApiResponseException"/> with its message, unless the method says otherwise.
/// </summary>
public static partial class NakamaApi
{
    /// <summary>
    /// Without an inner exception its place between the bars stays empty, so the other fields keep
    /// their positions.
    /// </summary>
    internal static string Describe(ApiResponseException e) =>
        $"{e.StatusCode} | {e.GrpcStatusCode} | {e.HResult} | {e.GetType().Name} | {e.InnerException?.Message} | {e.Message}";

    public static class Auth
    {
        public static Task<ISession> AuthWithCustom(IClient client, string id, bool createNewAccount) =>
            client.AuthenticateCustomAsync(id, create: createNewAccount);

        public static Task<ISession> AuthWithEmail(IClient client, string email, string password, bool createNewAccount) =>
            client.AuthenticateEmailAsync(email, password, create: createNewAccount);

        /// <summary>
        /// With createNewAccount false, a Google account that isn't linked to a player is refused
        /// instead of getting a new, empty account.
        /// </summary>
        public static Task<ISession> AuthWithGoogle(IClient client, string idToken, bool createNewAccount) =>
            client.AuthenticateGoogleAsync(idToken, create: createNewAccount);

        public static async Task<ISession> AuthWithDeviceId(IClient client, string deviceId)
        {
            // The library's default for create is true, so an unknown device id gets a new account
            // here.
            var session = await client.AuthenticateDeviceAsync(deviceId);
            Run.Current.Note($"RT Auth With Device Id res: {session.UserId} {session.Username} {session.ExpireTime}");
            return session;
        }

        public static Task LinkCustom(IClient client, ISession session, string customId) => client.LinkCustomAsync(session, customId);
        public static Task LinkDevice(IClient client, ISession session, string deviceId) => client.LinkDeviceAsync(session, deviceId);

        public static Task LinkEmail(IClient client, ISession session, string email, string password) =>
            client.LinkEmailAsync(session, email, password);

        public static Task LinkGoogle(IClient client, ISession session, string tokenId) => client.LinkGoogleAsync(session, tokenId);

        public static Task<IApiAccount> GetAccount(IClient client, ISession session) => client.GetAccountAsync(session);

        /// <summary>
        /// The null username leaves the current one unchanged.
        /// </summary>
        public static Task UpdateUserAsync(IClient client, ISession session, string? displayName, string? avatar) =>
            client.UpdateAccountAsync(session, username: null, displayName, avatar);

        /// <summary>Makes a new session object from the session's tokens.</summary>
        /// <exception cref="InvalidOperationException">The session has expired.</exception>
        public static ISession ReplaceSessions(ISession newSession)
        {
            // Expiry is judged by the run's clock, as in NakamaClientManager, not by the system's.
            bool isExpired = newSession.HasExpired(Run.Current.Clock.Utc.UtcDateTime);
            if (isExpired) throw new InvalidOperationException("Session Has Been Expired Please Create New Session!!!");
            // Restore reads the tokens without asking the server, so the expiry time stays the
            // same.
            return Session.Restore(newSession.AuthToken, newSession.RefreshToken);
        }
    }
}
