using System.IO.Compression;
using System.Text.Json;

namespace Wemble.DevTools;

/// <summary>Stores the snapshot as a compressed file in the run's data folder.</summary>
public sealed class LocalSaveGame(Run run) : ISaveGame
{
    string FilePath
    {
        get
        {
            string folder = run.Setup.Data ?? throw new InvalidOperationException("This run has no data folder: give it one with --data.");
            return Path.Combine(folder, "SaveGameFile.bin");
        }
    }

    public Task<bool> SaveAll()
    {
        // Write a new file first, and then replace the old one. If the game is killed meanwhile, the old snapshot is still complete.
        string newFile = FilePath + ".part";
        using (var file = File.Create(newFile))
        {
            using (var writer = new StreamWriter(new GZipStream(file, CompressionMode.Compress, leaveOpen: true)))
                writer.Write(StoredJson.Write(new GameAnalyzer(run).BuildAll()));
            file.Flush(flushToDisk: true);
        }
        File.Move(newFile, FilePath, overwrite: true);
        run.Note(FilePath);  // the log shows the developer where the snapshot is
        return Task.FromResult(true);
    }

    public Task<bool> LoadAll()
    {
        if (!File.Exists(FilePath)) return Task.FromResult(false);
        using var reader = new StreamReader(new GZipStream(File.OpenRead(FilePath), CompressionMode.Decompress));
        var snapshot = StoredJson.Read<GameDataBucket>(reader.ReadToEnd()) ?? throw new JsonException($"{FilePath} holds no snapshot.");
        new GameDataLoader(run).ApplySavedData(snapshot);
        return Task.FromResult(true);
    }

    /// <summary>Not supported: the snapshot lies in the same folder as the player's progress.</summary>
    public bool DeleteAll() => false;
}
