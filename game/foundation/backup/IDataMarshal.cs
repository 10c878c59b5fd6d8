namespace Wemble.Foundation;

/// <summary>A feature's part of the player's backup.</summary>
public interface IDataMarshal
{
    /// <summary>SAVE: the part's name in the backup.</summary>
    string GetKey();
}

/// <summary>Worker and record in one: what it hands out and takes back are objects of its own class.</summary>
public interface IDataMarshal<T> : IDataMarshal where T : IDataMarshal<T>
{
    Task<T> BackupData();
    Task RestoreData(T data);
}
