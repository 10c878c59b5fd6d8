using System.Text.Json;

namespace Wemble.ContentBuilder;

/// <summary>Checks the data files and packs them, without comments and air, at the path they were written at.</summary>
sealed class DataStep : IBuildStep
{
    public void Build(Workshop shop) => Workshop.ForEach(shop.Files("data", "*.json"), file =>
    {
        try
        {
            using var document = JsonDocument.Parse(shop.Read(file), DataFile.Reading);
            if (Path.GetFileName(file) is not (ProductStep.FileName or Piece.FileName)) shop.Write(file, JsonSerializer.SerializeToUtf8Bytes(document.RootElement));
        }
        catch (JsonException e)
        {
            shop.Mistake(file, (int)(e.LineNumber ?? 0) + 1, e.Message.Split(" LineNumber:")[0]);
        }
    });
}
