namespace Wemble.Foundation;

/// <summary>Writes a feature's data into the player's backup, and restores it from there.</summary>
public interface IDataMarshal
{
    /// <summary>The name of the feature's part in the backup. SAVE: don't change the names.</summary>
    string GetKey();
}

/// <summary>
/// The implementing class is also the data that is written: <c>BackupData</c> returns an object of this class with the values.
/// </summary>
public interface IDataMarshal<T> : IDataMarshal where T : IDataMarshal<T>
{
    Task<T> BackupData();
    Task RestoreData(T data);
}
