using System.Numerics;
using SkiaSharp;

namespace Wemble.Stage;

/// <summary>Saves sheets with all pictures of a group as players see them: at 40, 72 and 144 pixels, on light and on dark ground; what stretches also stretched.</summary>
static class ContactSheetCommand
{
    const int Columns = 4, Rows = 6, CellWidth = 480, CellHeight = 184;

    public static int Run(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        var pictures = run.Get<Pictures>();
        foreach (string label in run.Get<Online.Catalogue>().Labels) run.Play(() => run.Get<Online.Catalogue>().Download(label, new()));
        if (options.Words.FirstOrDefault() is not { } group || !pictures.Groups.Contains(group))
        {
            Console.Error.WriteLine($"Which group of pictures? There are: {string.Join(", ", pictures.Groups)}");
            return 2;
        }
        string folder = options.Text("out", "out/sheets");
        Directory.CreateDirectory(folder);
        run.Get<Screen>().Resize(new(Columns * CellWidth, Rows * CellHeight));
        var camera = new SceneObject("camera", run.Root).Add<Camera>();
        camera.Size = Rows * CellHeight / 2f / Sheet.PixelsPerUnit;

        string match = options.Text("match", "");
        bool wantsParts = match.Contains('#');  // of puppets: "frog#"
        int number = 0;
        foreach (var some in pictures.InGroup(group).Where(p => p.Name.Contains(match) && p.Name.Contains('#') == wantsParts).Chunk(Columns * Rows))
        {
            var sheet = new SceneObject("sheet", run.Root);
            for (int i = 0; i < some.Length; i++) new Sheet(sheet).Show(some[i], i % Columns * CellWidth, i / Columns * CellHeight);
            string file = Path.Combine(folder, $"{group.Replace('/', '-')}-{++number}.png");
            File.WriteAllBytes(file, run.TakePicture());
            Console.WriteLine(file);
            sheet.DestroyNow();
        }
        return 0;
    }

    /// <summary>Puts things at pixels from the upper left corner.</summary>
    readonly struct Sheet(SceneObject sheet)
    {
        public const float PixelsPerUnit = 128;

        public void Show(Picture picture, float left, float top)
        {
            Ground(picture, left, top, new(0xFFFFF6E2));
            Ground(picture, left + CellWidth / 2, top, new(0xFF2F6480));
            Put(new Label { Text = picture.Name, Size = 18, Colour = new(0xFFFFFFFF) }, left + CellWidth / 2, top + CellHeight - 12);
        }

        void Ground(Picture picture, float left, float top, SKColor colour)
        {
            var area = Put(new Plain(colour, new(CellWidth / 2 - 6, CellHeight - 28)), left + CellWidth / 4, top + (CellHeight - 26) / 2);
            area.Layer = -1;
            if (picture.Stretch != null && left % CellWidth > 0)
            {
                Put(new Sprite(picture) { Size = new(200, picture.Stretch.Top > 0 ? 130 : 70), Pivot = new(.5f, .5f) }, left + 120, top + 78);
                return;
            }
            Sized(picture, 144, left + 78, top + 78);
            Sized(picture, 72, left + 192, top + 46);
            Sized(picture, 40, left + 192, top + 116);
        }

        void Sized(Picture picture, float side, float x, float y)
        {
            var sprite = Put(new Sprite(picture) { Pivot = new(.5f, .5f) }, x, y);
            sprite.Object.Scale = Vector3.One * (side / Math.Max(picture.Width, picture.Height));
        }

        T Put<T>(T thing, float x, float y) where T : Component
        {
            var at = new Vector3(x - Columns * CellWidth / 2, Rows * CellHeight / 2 - y, 0) / PixelsPerUnit;
            return new SceneObject("thing", sheet) { Position = at }.Add(thing);
        }
    }

    sealed class Plain(SKColor colour, Vector2 size) : Drawable
    {
        protected internal override void Paint(Painter p) => p.Area(SKRect.Create(-size.X / 2, -size.Y / 2, size.X, size.Y), colour, 8);
    }
}
