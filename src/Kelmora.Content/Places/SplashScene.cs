/*
 * Builds the splash screen as one tree of interface objects under a single root: a plain ground,
 * the emblem with its glow and lamp, the two lines of text and the loading display. A camera in
 * the same tree clears the picture. The SplashScreen component gets references to the parts it
 * works with, so these have to be made before it. The finished root joins the scene last.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using SkiaSharp;

namespace Kelmora.Content.Places;

/// <summary>The scene that is shown first: the game's name over a dark land with one light in it.</summary>
internal static class SplashScene
{
    private static readonly Color Dusk = Color.Hex(0x11181D);

    /// <summary>
    /// The circle is white and fades from an alpha of 110 to nothing at its rim, so the icon's
    /// colour alone gives the tint. Its radius of 205 leaves a margin of 5 in the square of 420.
    /// </summary>
    private static readonly Sprite Glow = new DrawnSprite(new(420, 420), static canvas =>
    {
        using var light =
            SKShader.CreateRadialGradient(new(210, 210), 205, [new SKColor(255, 255, 255, 110), new SKColor(255, 255, 255, 0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true };
        paint.Shader = light;
        canvas.DrawCircle(210, 210, 205, paint);
    }, name: "Glow");

    public static void Build(Scene scene)
    {
        var root = RectObjects.NewRect("Splash");
        root.Add<Canvas>().SortOrder = Style.SplashOrder;
        var group = root.Add<CanvasGroup>();

        var ground = root.AddRect<Image>("Ground");
        ground.Color = Dusk;
        ground.RectTransform.Fill();

        var emblem = root.AddRect("Emblem");
        // Glow, tower and lamp are children of the emblem, so their offsets count from its middle
        // and they move with it.
        emblem.Rect().At(new(0.5f, 0.5f), new(0, 130), new(420, 420));
        var glow = emblem.AddIcon(Glow, Palette.Held.WithAlpha(0.5f));
        glow.RectTransform.At(new(0.5f, 0.5f), new(0, 25), new(420, 420));
        emblem.AddIcon(Emblem.Tower, Palette.Panel).RectTransform.At(new(0.5f, 0.5f), default, new(200, 250));
        var lamp = emblem.AddRect<Image>("Lamp");
        lamp.Color = Palette.Held;
        lamp.RectTransform.At(new(0.5f, 0.5f), new(0, 7), new(28, 18));

        var name = root.AddText("K E L M O R A", 96, Style.Ink, new(0.5f, 0.5f));
        name.IsBold = true;
        name.RectTransform.At(new(0.5f, 0.5f), new(0, -130), new(1200, 130));
        var line = root.AddText("Hold the light", Style.Normal, Palette.Held, new(0.5f, 0.5f));
        line.RectTransform.At(new(0.5f, 0.5f), new(0, -215), new(1200, 50));

        var spinner = root.AddIcon(Icons.Spinner, Style.Quiet);
        spinner.RectTransform.At(new(0.5f, 0.5f), new(0, -410), new(44, 44));
        var loading = root.AddText("Loading", Style.Small, Style.Quiet, new(0.5f, 0.5f));
        loading.RectTransform.At(new(0.5f, 0.5f), new(0, -460), new(800, 40));

        var camera = new SceneObject("Camera", root).Add<Camera>();
        camera.Clear = ClearMode.Color;
        camera.Background = Dusk;
        // With an empty mask the camera draws no layer of the world and only clears to the colour
        // of the ground.
        camera.CullingMask = 0;

        root.Add(new SplashScreen
        {
            GameScene = new SceneReference(SceneGuids.Game),
            Group = group,
            Camera = camera,
            Spinner = spinner,
            LogoItems = [emblem.Transform, name.Transform, line.Transform],
            LoadOutput = loading,
        });
        // Added only now, so that SplashScreen already has its references when the scene receives
        // it.
        scene.Add(root);
    }
}
