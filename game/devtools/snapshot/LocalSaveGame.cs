using System.IO.Compression;
using System.Text.Json;

namespace Wemble.DevTools;

/// <summary>The snapshot as a packed file beside the save. It can be read as nothing but a <see cref="GameDataBucket"/>, and is replaced whole.</summary>
public sealed class LocalSaveGame(Run run) : ISaveGame
{
    string FilePath => Path.Combine(run.Setup.Data ?? throw new InvalidOperationException("This run has no data folder: give it one with --data."), "SaveGameFile.bin");

    public Task<bool> SaveAll()
    {
        using (var file = File.Create(FilePath + ".part"))
        {
            using (var packed = new StreamWriter(new GZipStream(file, CompressionMode.Compress, leaveOpen: true))) packed.Write(StoredJson.Write(new GameAnalyzer(run).BuildAll()));
            file.Flush(flushToDisk: true);
        }
        File.Move(FilePath + ".part", FilePath, overwrite: true);
        run.Note(FilePath);
        return Task.FromResult(true);
    }

    public Task<bool> LoadAll()
    {
        if (!File.Exists(FilePath)) return Task.FromResult(false);
        using var packed = new StreamReader(new GZipStream(File.OpenRead(FilePath), CompressionMode.Decompress));
        new GameDataLoader(run).ApplySavedData(StoredJson.Read<GameDataBucket>(packed.ReadToEnd()) ?? throw new JsonException($"{FilePath} holds no snapshot."));
        return Task.FromResult(true);
    }

    /// <summary>Never: player and snapshot lie in one folder.</summary>
    public bool DeleteAll() => false;
}
