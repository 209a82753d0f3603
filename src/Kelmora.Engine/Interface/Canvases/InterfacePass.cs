using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>Draws all canvases over the finished picture of the world, in their order.</summary>
internal sealed class InterfacePass : RenderPass
{
    private static readonly PropertyId MainTexture = "_MainTex";
    private static readonly PropertyId ClipRect = "_ClipRect";
    private static readonly PropertyId Opacity = "_Opacity";

    private readonly List<PropertySet> _textured = [];
    private readonly List<PropertySet> _untextured = [];
    private readonly PropertySet _ofModels = new();
    private readonly Material _material = new("Interface");

    public InterfacePass()
    {
        // Models in the interface don't stand on the terrain, and are not darkened by the fog of war.
        _ofModels.SetFloat("_Surface", -1);
        _ofModels.SetFloat("_LosMode", 0);
    }

    public override RenderStage Stage => RenderStage.Interface;

    /// <summary>The number of draw calls for all canvases in the last frame.</summary>
    public static int DrawCount { get; private set; }

    public override void Execute(RenderCommands commands)
    {
        DrawCount = 0;
        for (var i = 0; i < Canvas.All.Count; i++)
            Draw(Canvas.All[i], commands, isBackdrop: false);
    }

    /// <summary>Draws a canvas, either only its backdrops or everything except them.</summary>
    public void Draw(Canvas canvas, RenderCommands commands, bool isBackdrop)
    {
        canvas.Page.Refresh();
        var page = canvas.Page;
        if (canvas.ActiveCamera is { } camera)
            commands.SetView(camera.WorldToCamera, camera.Projection);
        else
            commands.Restore();
        var space = canvas.Outermost.RectTransform;
        ref readonly var place = ref space.LocalToWorld;
        var draws = page.Draws;
        for (var i = 0; i < draws.Length; i++)
        {
            ref readonly var draw = ref draws[i];
            if (draw.IsBackdrop != isBackdrop)
                continue;
            DrawCount++;
            if (draw.Model is { Model: { } mesh } model)
            {
                commands.SetClip(PixelsOf(draw.Clip, space.Rect, commands.Rect));
                // Clears the depth, so that each model covers the earlier ones even where those reach nearer to the
                // viewer.
                if (draw.StartsModel)
                    commands.Clear(null);
                _ofModels.SetFloat(Opacity, draw.Alpha);
                commands.Draw(mesh, draw.SubMesh, draw.Material!, model.Transform.LocalToWorld, _ofModels);
                commands.SetClip(null);
                continue;
            }
            var properties = Require(draw.Texture is null ? _untextured : _textured, i);
            if (draw.Texture is not null)
                properties.SetTexture(MainTexture, draw.Texture);
            properties.SetVector(ClipRect, draw.Clip);
            commands.Draw(page.Mesh, i, draw.Material ?? _material, place, properties);
        }
    }

    /// <summary>
    /// The part of the screen that masks leave visible, in whole pixels. It is used for models, whose shaders don't
    /// support masks.
    /// </summary>
    private static RectInt PixelsOf(Vector4 clip, Rect canvas, RectInt picture)
    {
        var (x, y) = (picture.Width / canvas.Width, picture.Height / canvas.Height);
        return RectInt.FromMinMax(
            picture.X + (int)MathF.Round((clip.X - canvas.XMin) * x), picture.Y + (int)MathF.Round((clip.Y - canvas.YMin) * y),
            picture.X + (int)MathF.Round((clip.Z - canvas.XMin) * x), picture.Y + (int)MathF.Round((clip.W - canvas.YMin) * y));
    }

    private static PropertySet Require(List<PropertySet> sets, int index)
    {
        while (sets.Count <= index)
            sets.Add(new());
        return sets[index];
    }
}
