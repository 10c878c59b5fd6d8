using System.Numerics;
using SkiaSharp;

namespace Wemble.Stage;

/// <summary>
/// <c>stage contact-sheet GROUP</c>: draws all pictures of a group of the game's content on sheets, 40, 72 and 144 pixels large, on a light
/// and on a dark background. Pictures that the interface stretches, such as buttons, are also shown stretched.
/// </summary>
static class ContactSheetCommand
{
    const int Columns = 4, Rows = 6, CellWidth = 480, CellHeight = 184;
    const float PixelsPerUnit = 128;

    public static int Run(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        var pictures = run.Get<Pictures>();

        // Some pictures come in packs that the game downloads.
        var catalogue = run.Get<Online.Catalogue>();
        foreach (string label in catalogue.Labels) run.Play(() => catalogue.Download(label, new()));

        if (options.Words.FirstOrDefault() is not { } group || !pictures.Groups.Contains(group))
            return Program.Fail($"Which group of pictures? There are: {string.Join(", ", pictures.Groups)}");
        string folder = options.Text("out", "out/sheets");
        Directory.CreateDirectory(folder);
        run.Get<Screen>().Resize(new(Columns * CellWidth, Rows * CellHeight));
        var camera = new SceneObject("camera", run.Root).Add<Camera>();
        camera.Size = Rows * CellHeight / 2f / PixelsPerUnit;  // half the height of the view

        // The parts of a puppet are pictures such as "frog#leg". They are only shown if --match contains a '#'.
        string match = options.Text("match", "");
        bool wantsPuppetParts = match.Contains('#');
        bool IsWanted(Picture picture) => picture.Name.Contains(match) && picture.Name.Contains('#') == wantsPuppetParts;
        int sheetNumber = 0;
        foreach (var picturesOfSheet in pictures.InGroup(group).Where(IsWanted).Chunk(Columns * Rows))
        {
            sheetNumber++;
            var sheet = new SceneObject("sheet", run.Root);
            for (int i = 0; i < picturesOfSheet.Length; i++)
                new CellDrawer(sheet).Draw(picturesOfSheet[i], i % Columns * CellWidth, i / Columns * CellHeight);
            string file = Path.Combine(folder, $"{group.Replace('/', '-')}-{sheetNumber}.png");
            File.WriteAllBytes(file, run.TakePicture());
            Console.WriteLine(file);
            sheet.DestroyNow();
        }
        return 0;
    }

    /// <summary>Draws the cells of a sheet. All positions are in pixels from the upper left corner.</summary>
    readonly struct CellDrawer(SceneObject sheet)
    {
        /// <summary>Draws a cell: a picture on a light background, beside it on a dark one, and its name below.</summary>
        public void Draw(Picture picture, float left, float top)
        {
            PutBackground(new(0xFFFFF6E2), left, top);
            ShowInThreeSizes(picture, left, top);

            float middle = left + CellWidth / 2;
            PutBackground(new(0xFF2F6480), middle, top);
            if (picture.Stretch == null) ShowInThreeSizes(picture, middle, top);
            else ShowStretched(picture, picture.Stretch, middle, top);  // as the interface shows it, a button for example
            Put(new Label { Text = picture.Name, Size = 18, Colour = new(0xFFFFFFFF) }, middle, top + CellHeight - 12);
        }

        /// <summary>Fills half of a cell with a colour, but leaves room for the picture's name below it.</summary>
        void PutBackground(SKColor colour, float left, float top)
        {
            var size = new Vector2(CellWidth / 2 - 6, CellHeight - 28);
            var background = Put(new ColouredArea(colour, size), left + CellWidth / 4, top + 1 + size.Y / 2);
            background.Layer = -1;
        }

        /// <summary>Shows the picture large, and beside it two smaller ones, one below the other.</summary>
        void ShowInThreeSizes(Picture picture, float left, float top)
        {
            ShowInSize(picture, side: 144, left + 78, top + 78);
            ShowInSize(picture, side: 72, left + 192, top + 46);
            ShowInSize(picture, side: 40, left + 192, top + 116);
        }

        void ShowInSize(Picture picture, float side, float x, float y)
        {
            var sprite = Put(new Sprite(picture) { Pivot = new(.5f, .5f) }, x, y);
            sprite.Object.Scale = Vector3.One * (side / Math.Max(picture.Width, picture.Height));
        }

        void ShowStretched(Picture picture, PictureStretch stretch, float left, float top)
        {
            bool stretchesInHeight = stretch.TopHeight > 0;
            var size = new Vector2(200, stretchesInHeight ? 130 : 70);
            Put(new Sprite(picture) { Size = size, Pivot = new(.5f, .5f) }, left + CellWidth / 4, top + 78);
        }

        /// <summary>Puts the middle of a component at this place.</summary>
        T Put<T>(T component, float x, float y) where T : Component
        {
            // The camera looks at the middle of the sheet, and y goes up in the scene.
            var position = new Vector3(x - Columns * CellWidth / 2, Rows * CellHeight / 2 - y, 0) / PixelsPerUnit;
            return new SceneObject("thing", sheet) { Position = position }.Add(component);
        }
    }

    sealed class ColouredArea(SKColor colour, Vector2 size) : Drawable
    {
        protected internal override void Paint(Painter p) => p.FillArea(SKRect.Create(-size.X / 2, -size.Y / 2, size.X, size.Y), colour, 8);
    }
}
