using System.Text.Json;

namespace Wemble.ContentBuilder;

/// <summary>Checks the data files and packs them, without comments and air, at the path they were written at.</summary>
sealed class DataStep : IBuildStep
{
    public void Build(BuildContext context) => BuildContext.ForEach(context.Files("data", "*.json"), file =>
    {
        string json = context.Read(file);
        var fault = DataForms.Of(file) is { } form ? DataForms.FaultIn(json, form) : (1, $"nothing reads this file: take it away, or name its class in {nameof(DataForms)}");
        if (fault is var (line, words)) context.AddMistake(file, line, words);
        else if (Path.GetFileName(file) is not (ProductStep.FileName or Piece.FileName))
            context.Write(file, JsonSerializer.SerializeToUtf8Bytes(JsonSerializer.Deserialize<JsonElement>(json, written)));
    });

    static readonly JsonSerializerOptions written = new() { ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };
}
