using Nakama;
using Wemble.Online;

namespace Wemble.DevTools;

/// <summary>The snapshot in the game server's storage.</summary>
public sealed class ServerSaveGame(Run run) : ISaveGame
{
    static NakamaClientManager Server => MainContainer.NakamaClientManager;

    static async Task<ISession> Session() => await Server.ReadySession() ?? throw new HttpRequestException("There is no session.");

    public async Task<bool> SaveAll()
    {
        try { return await NakamaApi.Storage.SaveGame(Server.GetClient(), await Session(), new GameAnalyzer(run).BuildAll()) != null; }
        catch (Exception e)
        {
            run.Note($"Problem in Storing Data To Nakama Server :{e.HResult} {e.GetType().Name} {e.Message}");
            return false;
        }
    }

    /// <summary>Where the server has none, it gets this player's.</summary>
    public async Task<bool> LoadAll()
    {
        try
        {
            var session = await Session();
            if (await NakamaApi.Storage.LoadGame<GameDataBucket>(Server.GetClient(), session, session.UserId) is { } snapshot)
            {
                new GameDataLoader(run).ApplySavedData(snapshot);
                return true;
            }
            run.Note("Server Data Bucket Null");
            await SaveAll();
        }
        catch (Exception e)
        {
            run.Note($"Problem in Loading Data From Nakama Server :{e.HResult} {e.GetType().Name} {e.Message}");
            NakamaClientManager.ShowError(LocalizationTerms.Fixed.CloudSave.LoadFailed);
        }
        return false;
    }

    public bool DeleteAll()
    {
        MainContainer.SaveSystemManager.BeginAnew();
        return true;
    }
}
