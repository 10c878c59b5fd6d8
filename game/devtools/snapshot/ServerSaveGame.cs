using Nakama;
using Wemble.Online;

namespace Wemble.DevTools;

/// <summary>Stores the snapshot on the game server.</summary>
public sealed class ServerSaveGame(Run run) : ISaveGame
{
    static NakamaClientManager Server => MainContainer.NakamaClientManager;

    static async Task<ISession> GetSession() => await Server.ReadySession() ?? throw new HttpRequestException("There is no session.");

    public async Task<bool> SaveAll()
    {
        try
        {
            var client = Server.GetClient();
            var session = await GetSession();
            var snapshot = new GameAnalyzer(run).BuildAll();
            return await NakamaApi.Storage.SaveGame(client, session, snapshot) != null;
        }
        catch (Exception e)
        {
            run.Note($"Problem in Storing Data To Nakama Server :{e.HResult} {e.GetType().Name} {e.Message}");
            return false;
        }
    }

    /// <summary>If the server has no snapshot yet, the player's current progress is saved there instead.</summary>
    public async Task<bool> LoadAll()
    {
        try
        {
            var session = await GetSession();
            var snapshot = await NakamaApi.Storage.LoadGame<GameDataBucket>(Server.GetClient(), session, session.UserId);
            if (snapshot != null)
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
