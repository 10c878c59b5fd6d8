using System.Text.Json;

namespace Wemble.ContentBuilder;

/// <summary>Checks all data files, and writes them without comments and spaces, under the same paths.</summary>
sealed class DataStep : IBuildStep
{
    static readonly JsonSerializerOptions reading = new() { ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    public void Build(BuildContext context) => BuildContext.ForEach(context.Files("data", "*.json"), file => CheckAndPack(file, context));

    static void CheckAndPack(string file, BuildContext context)
    {
        var type = DataForms.ClassFor(file);
        if (type == null)
        {
            context.AddMistake(file, 1, $"nothing reads this file: take it away, or name its class in {nameof(DataForms)}");
            return;
        }
        string json = context.Read(file);

        // If the file has no fault, FaultIn returns null, which doesn't match the pattern.
        if (DataForms.FaultIn(json, type) is var (line, message))
        {
            context.AddMistake(file, line, message);
            return;
        }
        // These files are only for the builder.
        if (Path.GetFileName(file) is ProductStep.FileName or Piece.FileName) return;
        context.Write(file, JsonSerializer.SerializeToUtf8Bytes(JsonSerializer.Deserialize<JsonElement>(json, reading)));
    }
}
