using System.Text.Json.Serialization;

namespace Wemble.Clan;

/// <summary>The members' names are the server's words.</summary>
public enum MessageKind { Conversation, JoinRequest, LifeRequest, Join, Leave, Kick, SeasonPass }

/// <summary>A line of the team's chat.</summary>
public sealed record Message
{
    [JsonPropertyName("_id")] public string ID { get; init; } = "";
    [JsonPropertyName("owner")] public MessageSender Sender { get; init; } = new();

    /// <summary>Ready to be shown.</summary>
    [JsonPropertyName("created_time")] public string Time { get; init; } = "";
    [JsonPropertyName("type")] public string Type { get; init; } = "";
    [JsonPropertyName("message")] public string Text { get; init; } = "";

    /// <summary>Null for one that this version doesn't know.</summary>
    [JsonIgnore] public MessageKind? Kind => Enum.IsDefined(typeof(MessageKind), Type) ? Enum.Parse<MessageKind>(Type) : null;
}

/// <summary>With a request for lives: how it stands.</summary>
public sealed record MessageSender : User
{
    [JsonPropertyName("donation_count")] public int DonationsCount { get; init; }
    [JsonPropertyName("donors")] public IReadOnlyList<string> Donors { get; init; } = [];
}
