using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Wemble.Host;

/// <summary>
/// The save, its key, and the last good copy of both in one file. A damaged save is set aside and the copy takes its place;
/// killed at any step of that, the next start finds a whole save or does it again.
/// </summary>
sealed class SaveFolder(string folder, Action<string> note)
{
    const int Malformed = 1, NoPermission = 3, Busy = 5, ReadOnly = 8, Corrupt = 11, Full = 13, CantOpen = 14, NotADatabase = 26, ShortRead = 522;

    // What the systems themselves call a full disk, a player's share that is used up, and a disk that only reads.
    const int NoSpace = 28, ReadOnlyDisk = 30, NoQuota = 122, NoQuotaOnMac = 69, WindowsDiskFull = unchecked((int)0x80070070), WindowsHandleDiskFull = unchecked((int)0x80070027);

    readonly string save = Path.Combine(folder, "wemble.save"), key = Path.Combine(folder, "wemble.key"), copy = Path.Combine(folder, "wemble.copy");

    ValueFile? file;
    Sealer sealer = null!;

    public Dictionary<string, object>[] Open(DateTimeOffset now)
    {
        try
        {
            Directory.CreateDirectory(folder);
            try { return Read(); }
            catch (Exception e) when (IsDamage(e))
            {
                file?.CloseUntouched();
                Restore(SetAside(now, e));
                return Read();
            }
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            Close();
            var obstacle = ObstacleOf(e);
            throw new NoSaveException(obstacle switch
            {
                SaveObstacle.Taken => $"Another game or program uses '{folder}': close it first, or give this game its own data folder.",
                SaveObstacle.FullDisk => $"The game can't keep its data in '{folder}': the disk is full. Make room, or name a folder on another one with --data.",
                SaveObstacle.NoRights => $"The game can't keep its data in '{folder}': make that folder writable, or name another one with --data.",
                _ => $"The game can't keep its data in '{folder}' ({e.Message}). Name another folder with --data.",
            }, folder, obstacle, e);
        }
    }

    static SaveObstacle ObstacleOf(Exception e) => e switch
    {
        SqliteException { SqliteErrorCode: Busy } => SaveObstacle.Taken,
        SqliteException { SqliteErrorCode: Full } or IOException { HResult: NoSpace or NoQuota or NoQuotaOnMac or WindowsDiskFull or WindowsHandleDiskFull } => SaveObstacle.FullDisk,
        SqliteException { SqliteErrorCode: NoPermission or ReadOnly or CantOpen } or UnauthorizedAccessException or IOException { HResult: ReadOnlyDisk } => SaveObstacle.NoRights,
        _ => SaveObstacle.Unusable,
    };

    static bool IsDamage(Exception e) => e is InvalidDataException or SqliteException { SqliteErrorCode: Malformed or Corrupt or NotADatabase } or SqliteException { SqliteExtendedErrorCode: ShortRead };

    Dictionary<string, object>[] Read()
    {
        var found = new FileInfo(save);
        if (found.Exists ? found.Length == 0 && (File.Exists(key) || File.Exists(copy)) : File.Exists(copy))
            throw new InvalidDataException("nothing is left of it");
        sealer = new(File.Exists(key) ? File.ReadAllBytes(key) : null, made => WholeFile.Write(key, made));
        file = new(save);
        file.Take();
        return file.Read(sealer);
    }

    /// <summary>Copied, not moved: until the new save stands, a start must find the damage again.</summary>
    string SetAside(DateTimeOffset now, Exception why)
    {
        string ending = $".damaged-{now.ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture)}";
        while (File.Exists(save + ending)) ending += "+";
        foreach (var (from, to) in new[] { (key, key + ending), (save + ValueFile.JournalEnding, save + ending + ValueFile.JournalEnding), (save, save + ending) })
            if (File.Exists(from) && (from == save || new FileInfo(from).Length > 0)) File.Copy(from, to, overwrite: true);
        note($"The saved game was damaged ({why.Message}). It is kept as '{save + ending}'.");
        return save + ending;
    }

    void Restore(string keptAs) => WholeFile.Replace(save, half =>
    {
        var (copyKey, made) = TakeCopy(half);
        using (var restored = new ValueFile(half))
        {
            var reader = SealerOf(copyKey);
            restored.Read(reader);
            restored.SetAbout("key", null);
            restored.Write([new(Shelf.Plain, SaveDamage.Name, StoredJson.Write(new SaveDamage(keptAs, made)))], reader);
        }
        // First the old save is made void: with the copy's key, or without its journal, it might pass for sound.
        File.WriteAllText(save, "void");
        File.Delete(save + ValueFile.JournalEnding);
        if (copyKey != null) WholeFile.Write(key, copyKey);
    });

    /// <returns>Nulls where there is no copy, or it is damaged too.</returns>
    (byte[]? Key, DateTimeOffset? Made) TakeCopy(string into)
    {
        if (!File.Exists(copy)) return default;
        try
        {
            using var good = new ValueFile(copy);
            byte[]? copyKey = good.About("key") as byte[];
            good.Read(SealerOf(copyKey));
            var made = DateTimeOffset.FromUnixTimeSeconds(good.About("made") as long? ?? throw new InvalidDataException("it has no day"));
            using var target = new ValueFile(into);
            good.CopyTo(target);
            return (copyKey, made);
        }
        catch (Exception e) when (IsDamage(e))
        {
            note($"The copy of the saved game is damaged too ({e.Message}).");
            return default;
        }
    }

    Sealer SealerOf(byte[]? copyKey) => new(copyKey, _ => { });

    public void Write(IEnumerable<Change> changes) => file!.Write(changes, sealer);

    /// <summary>The copy is read back before it replaces the one before.</summary>
    public void KeepCopy(DateTimeOffset now)
    {
        if (file?.About("sum") == null && sealer.Key == null) return;  // nothing was ever saved
        try
        {
            WholeFile.Replace(copy, half =>
            {
                using var fresh = new ValueFile(half);
                file!.CopyTo(fresh);
                fresh.SetAbout("key", sealer.Key);
                fresh.SetAbout("made", now.ToUnixTimeSeconds());
                fresh.Read(sealer);
            });
        }
        catch (Exception e) when (e is SqliteException or IOException or InvalidDataException or UnauthorizedAccessException)
        {
            note($"No copy of the saved game could be made: {e.Message}");
        }
    }

    public void EraseCopy() => File.Delete(copy);

    public void Close() => file?.Dispose();
}
