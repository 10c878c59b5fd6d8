using System.Text.Json;

namespace Wemble.ContentBuilder;

/// <summary>Checks the data files and packs them, without comments and air, at the path they were written at.</summary>
sealed class DataStep : IBuildStep
{
    public void Build(Workshop shop) => Parallel.ForEach(shop.Files("data", "*.json"), file =>
    {
        string json = shop.Read(file);
        try
        {
            using var document = JsonDocument.Parse(json, DataFile.Reading);
            if (Path.GetFileName(file) == ProductStep.FileName) return;
            if (DataForms.Of(file) is { } form) DataForms.Read(json, form);
            else shop.Mistake(file, 1, $"nothing reads this file: take it away, or name its class in {nameof(DataForms)}");
            if (Path.GetFileName(file) != Piece.FileName) shop.Write(file, JsonSerializer.SerializeToUtf8Bytes(document.RootElement));
        }
        catch (JsonException e)
        {
            shop.Mistake(file, (int)(e.LineNumber ?? 0) + 1, e.Message.Split(" LineNumber:")[0]);
        }
    });
}
