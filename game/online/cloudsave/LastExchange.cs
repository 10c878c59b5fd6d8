namespace Wemble.Online;

/// <summary>What the garden here and the server last agreed on. SAVE: the key and the members.</summary>
/// <param name="Number">Of the upload that the garden here goes on from.</param>
/// <param name="Stamp">The garden's <see cref="GardenStamp"/> then: if it has another one now, it has been played here since.</param>
/// <param name="Sent">That of the last upload, whose reply may never have come.</param>
sealed record LastExchange(int Number = 0, string Stamp = "", string Sent = "")
{
    const string Key = "garden_exchange";

    public static LastExchange Here
    {
        get => RemoteEntry.Parse<LastExchange>(AccountHere.Text(Key)) ?? new();
        set => AccountHere.Set(Key, StoredJson.Write(value));
    }

    public bool IsPlayedSince => GardenStamp.Id != Stamp;
}
