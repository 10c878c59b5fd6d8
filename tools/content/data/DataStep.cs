using System.Text.Json;

namespace Wemble.ContentBuilder;

/// <summary>Checks all data files, and writes them without comments and spaces, under the same paths.</summary>
sealed class DataStep : IBuildStep
{
    static readonly JsonSerializerOptions jsonWithComments = new()
    {
        ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true,
    };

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
        var fault = DataForms.FaultIn(json, type);
        if (fault != null)
        {
            context.AddMistake(file, fault.Value.Line, fault.Value.Message);
            return;
        }
        // The game doesn't need these files: the first is only for the builder, and the second is compiled into the game.
        if (Path.GetFileName(file) is ProductStep.TemplateFileName or Piece.FileName) return;

        // Reading and writing it removes the comments and spaces.
        var data = JsonSerializer.Deserialize<JsonElement>(json, jsonWithComments);
        context.Write(file, JsonSerializer.SerializeToUtf8Bytes(data));
    }
}
