using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Wemble.Host;

/// <summary>
/// The folder with the save, the key of its encrypted values, and a backup copy of both in one file. If the save is damaged, it is kept
/// under another name and the copy replaces it. If the game is killed during that, the next start repeats it.
/// </summary>
sealed class SaveFolder(string folder, Action<string> log)
{
    // Error codes of SQLite.
    const int Malformed = 1, NoPermission = 3, Busy = 5, ReadOnly = 8, Corrupt = 11, Full = 13, CantOpen = 14, NotADatabase = 26;
    const int ShortRead = 522, CantLock = 3850;

    // Error codes of the operating systems for a full disk, a used-up quota and a read-only disk.
    const int NoSpace = 28, ReadOnlyDisk = 30, NoQuota = 122, NoQuotaOnMac = 69;
    const int WindowsDiskFull = unchecked((int)0x80070070), WindowsHandleDiskFull = unchecked((int)0x80070027);

    /// <summary>
    /// The names under which the backup copy contains the key of its values and the time when it was made. SAVE: don't rename.
    /// </summary>
    const string CopiedKeyName = "key", CopyTimeName = "made";

    readonly string savePath = Path.Combine(folder, "wemble.save");
    readonly string keyPath = Path.Combine(folder, "wemble.key");
    readonly string copyPath = Path.Combine(folder, "wemble.copy");

    ValueFile? file;
    ValueCipher cipher = null!;

    /// <returns>The values of each <see cref="Shelf"/>.</returns>
    /// <exception cref="NoSaveException">The folder can't be used.</exception>
    public Dictionary<string, object>[] Open(DateTimeOffset now)
    {
        try
        {
            Directory.CreateDirectory(folder);
            try { return Read(); }
            catch (Exception e) when (IsDamage(e))
            {
                file?.CloseUntouched();  // otherwise closing would change the damaged file, which is kept
                string keptAs = KeepDamagedSave(now, e);
                RestoreBackup(pathToReport: keptAs);
                return Read();
            }
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            Close();
            var obstacle = ObstacleOf(e);
            throw new NoSaveException(MessageFor(obstacle, e), folder, obstacle, e);
        }
    }

    /// <summary>Opens the save and reads its values. Throws if they are damaged or lost.</summary>
    Dictionary<string, object>[] Read()
    {
        if (IsContentLost()) throw new InvalidDataException("nothing is left of it");
        byte[]? storedKey = File.Exists(keyPath) ? File.ReadAllBytes(keyPath) : null;
        cipher = new(storedKey, newKey => AtomicFile.Write(keyPath, newKey));
        file = new(savePath);
        file.Lock();  // a second game would overwrite the changes of this one
        return file.Read(cipher);
    }

    /// <summary>
    /// Whether the save was lost: it is missing although there is a backup copy, or it is empty although there is a copy or a key.
    /// </summary>
    bool IsContentLost()
    {
        var save = new FileInfo(savePath);
        if (!save.Exists) return File.Exists(copyPath);
        return save.Length == 0 && (File.Exists(keyPath) || File.Exists(copyPath));
    }

    /// <summary>
    /// Copies the damaged save, its journal and its key to new names. They aren't moved: if the game is killed before the save is replaced,
    /// the next start must find the damage again.
    /// </summary>
    /// <returns>The new path of the save.</returns>
    string KeepDamagedSave(DateTimeOffset now, Exception cause)
    {
        string ending = $".damaged-{now.ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture)}";
        while (File.Exists(savePath + ending)) ending += "+";
        string keptAs = savePath + ending;
        CopyUnlessEmpty(keyPath, keyPath + ending);
        CopyUnlessEmpty(savePath + ValueFile.JournalEnding, keptAs + ValueFile.JournalEnding);
        if (File.Exists(savePath)) File.Copy(savePath, keptAs, overwrite: true);
        log($"The saved game was damaged ({cause.Message}). It is kept as '{keptAs}'.");
        return keptAs;
    }

    static void CopyUnlessEmpty(string from, string to)
    {
        if (File.Exists(from) && new FileInfo(from).Length > 0) File.Copy(from, to, overwrite: true);
    }

    /// <summary>Replaces the damaged save with the backup copy. If there is none, the new save is empty.</summary>
    /// <param name="pathToReport">Where the damaged save is kept, to tell the player.</param>
    void RestoreBackup(string pathToReport) => AtomicFile.Replace(savePath, newPath =>
    {
        var (copiedKey, copyTime) = ReadCopyInto(newPath);
        using (var restored = new ValueFile(newPath))
        {
            var copyCipher = CipherFor(copiedKey);
            restored.Read(copyCipher);  // finds the hashes of its values, which the next write needs
            restored.SetInfo(CopiedKeyName, null);  // only the backup copy contains the key
            var damage = new SaveDamage(pathToReport, copyTime);
            restored.Write([new(Shelf.Plain, SaveDamage.Name, StoredJson.Write(damage))], copyCipher);
        }

        // Make the old save unreadable before its journal and its key are replaced. Otherwise, if the game is killed now, the next start
        // might take the damaged save for a good one.
        File.WriteAllText(savePath, "void");
        File.Delete(savePath + ValueFile.JournalEnding);
        if (copiedKey != null) AtomicFile.Write(keyPath, copiedKey);
    });

    /// <summary>Copies the values of the backup copy to another file.</summary>
    /// <returns>
    /// The key of the encrypted values, and the time when the copy was made. Both are null if there is no copy, or if the copy is damaged.
    /// </returns>
    (byte[]? Key, DateTimeOffset? Time) ReadCopyInto(string targetPath)
    {
        if (!File.Exists(copyPath)) return default;
        try
        {
            using var copy = new ValueFile(copyPath);
            byte[]? copiedKey = copy.Info(CopiedKeyName) as byte[];
            copy.Read(CipherFor(copiedKey));  // throws if the copy is damaged
            long unixSeconds = copy.Info(CopyTimeName) as long? ?? throw new InvalidDataException("it has no day");
            var copyTime = DateTimeOffset.FromUnixTimeSeconds(unixSeconds);
            using var target = new ValueFile(targetPath);
            copy.CopyTo(target);
            return (copiedKey, copyTime);
        }
        catch (Exception e) when (IsDamage(e))
        {
            log($"The copy of the saved game is damaged too ({e.Message}).");
            return default;
        }
    }

    static ValueCipher CipherFor(byte[]? key) => new(key, saveKey: _ => { });

    public void Write(IEnumerable<Change> changes) => file!.Write(changes, cipher);

    /// <summary>Makes a new backup copy. It is read once before it replaces the previous copy.</summary>
    public void MakeCopy(DateTimeOffset now)
    {
        if (!HasEverSaved()) return;
        try
        {
            AtomicFile.Replace(copyPath, newPath =>
            {
                using var copy = new ValueFile(newPath);
                file!.CopyTo(copy);
                copy.SetInfo(CopiedKeyName, cipher.Key);  // restoring the copy also restores the key file
                copy.SetInfo(CopyTimeName, now.ToUnixTimeSeconds());
                copy.Read(cipher);  // throws if the copy is damaged
            });
        }
        catch (Exception e) when (e is SqliteException or IOException or InvalidDataException or UnauthorizedAccessException)
        {
            log($"No copy of the saved game could be made: {e.Message}");
        }
    }

    /// <summary>Whether the game has ever written this save. Old versions stored no checksum, but a key.</summary>
    bool HasEverSaved() => file?.Info(ValueFile.ChecksumName) != null || cipher.Key != null;

    public void EraseCopy() => File.Delete(copyPath);

    public void Close() => file?.Dispose();

    static bool IsDamage(Exception e) => e
        is InvalidDataException
        or SqliteException { SqliteErrorCode: Malformed or Corrupt or NotADatabase }
        or SqliteException { SqliteExtendedErrorCode: ShortRead };

    static SaveObstacle ObstacleOf(Exception e) => e switch
    {
        SqliteException { SqliteErrorCode: Busy } => SaveObstacle.Taken,
        SqliteException { SqliteErrorCode: Full } => SaveObstacle.FullDisk,
        IOException { HResult: NoSpace or NoQuota or NoQuotaOnMac or WindowsDiskFull or WindowsHandleDiskFull } => SaveObstacle.FullDisk,
        SqliteException { SqliteErrorCode: NoPermission or ReadOnly or CantOpen } => SaveObstacle.NoRights,
        SqliteException { SqliteExtendedErrorCode: CantLock } => SaveObstacle.NoRights,  // Linux and Mac lock only what may be written
        UnauthorizedAccessException or IOException { HResult: ReadOnlyDisk } => SaveObstacle.NoRights,
        _ => SaveObstacle.Unusable,
    };

    string MessageFor(SaveObstacle obstacle, Exception e) => obstacle switch
    {
        SaveObstacle.Taken =>
            $"Another game or program uses '{folder}': close it first, or give this game its own data folder.",
        SaveObstacle.FullDisk =>
            $"The game can't keep its data in '{folder}': the disk is full. Make room, or name a folder on another one with --data.",
        SaveObstacle.NoRights =>
            $"The game can't keep its data in '{folder}': make that folder writable, or name another one with --data.",
        _ => $"The game can't keep its data in '{folder}' ({e.Message}). Name another folder with --data.",
    };
}
