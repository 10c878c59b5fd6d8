using System.Text.Json.Serialization;

namespace Wemble.Clan;

/// <summary>The names are those that the server sends.</summary>
public enum MessageKind { Conversation, JoinRequest, LifeRequest, Join, Leave, Kick, SeasonPass }

/// <summary>A message in the team's chat.</summary>
public sealed record Message
{
    [JsonPropertyName("_id")] public string ID { get; init; } = "";
    [JsonPropertyName("owner")] public MessageSender Sender { get; init; } = new();

    /// <summary>The time as text, in the form in which it is shown.</summary>
    [JsonPropertyName("created_time")] public string Time { get; init; } = "";
    [JsonPropertyName("type")] public string Type { get; init; } = "";
    [JsonPropertyName("message")] public string Text { get; init; } = "";

    /// <summary>Null if this version of the game doesn't know the type.</summary>
    [JsonIgnore] public MessageKind? Kind => Enum.IsDefined(typeof(MessageKind), Type) ? Enum.Parse<MessageKind>(Type) : null;
}

/// <summary>The sender of a message. If it is a request for hearts, also how many hearts were given, and by whom.</summary>
public sealed record MessageSender : User
{
    [JsonPropertyName("donation_count")] public int DonationsCount { get; init; }
    [JsonPropertyName("donors")] public IReadOnlyList<string> Donors { get; init; } = [];
}
