using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

/// <summary>
/// Shows what one side sees: a texture with a pixel for each cell, where red was ever seen and green is seen now. Both
/// follow the map softly. It also saves what was seen.
/// </summary>
[FrameOrder(FrameOrders.Land)]
public sealed partial class LOSManager : Component
{
    private static readonly PropertyId LosTextureId = "_LosTexture";
    private static readonly PropertyId LosTextureSTId = "_LosTexture_ST";

    /// <summary>How many of 255 levels a pixel moves in a second.</summary>
    public int InterpolationRate = 150;

    [NotAuthored] public LOSSystem? LOSSystem;
    [NotAuthored] public ContextOutput? DisplayedOutput;

    private JobHandle _textureHandle;
    private TextureState _textureDataState;

    private enum TextureState { Nothing, Settled, Moving }

    /// <summary>The side that is shown; -1 for none.</summary>
    public int ActiveContextId => DisplayedOutput?.ActiveContextId ?? -1;

    public Int2 Size => LOSSystem?.Size.Size ?? default;
    public int ScaleG => LOSSystem?.Size.ScaleG ?? 0;

    public void Initialise(LOSSystem system)
    {
        var held = DisplayedOutput?.DisableRef ?? 0;
        DisplayedOutput?.Dispose();
        LOSSystem = system;
        DisplayedOutput = new(Size) { DisableRef = held };
        ShaderGlobals.SetTexture(LosTextureId, DisplayedOutput.OutputTexture);
    }

    /// <summary>Chooses the side to show; -1 for none.</summary>
    public void SetActiveContextId(int playerId)
    {
        if (DisplayedOutput is not { } output)
            return;
        if (GetContext(output.ActiveContextId) is { } before)
            before.ReferenceCount--;
        output.ActiveContextId = playerId;
        if (GetContext(playerId) is { } now)
            now.ReferenceCount++;
    }

    /// <summary>Hides the fog while at least one caller asks for that. Counted.</summary>
    public void RegisterDisabled(bool enable)
    {
        if (DisplayedOutput is not { } output)
            return;
        output.DisableRef += enable ? 1 : -1;
        ShaderGlobals.SetTexture(LosTextureId, output.OutputTexture);
    }

    /// <summary>Lets a drawing see the fog, even while it is hidden.</summary>
    public void SetMaterialProperties(PropertySet properties) => properties.SetTexture(LosTextureId, DisplayedOutput?.TextureData);

    public void UpdateShaderParameters()
    {
        if (DisplayedOutput is { } output)
            ShaderGlobals.SetVector(LosTextureSTId, new(
                1f / Size.X, 1f / Size.Y,
                -(float)output.OffsetG.X / LOSSystem.Granularity / Size.X, -(float)output.OffsetG.Y / LOSSystem.Granularity / Size.Y));
    }

    protected override void OnAfterFrame() => EndUpdateMap();

    protected override void OnDestroy()
    {
        _textureHandle.Complete();
        DisplayedOutput?.Dispose();
        DisplayedOutput = null;
        ShaderGlobals.SetTexture(LosTextureId, null);
    }

    private LOSSystem.LOSContext? GetContext(int id) =>
        LOSSystem is { } system && (uint)id < (uint)system.Contexts.Length ? system.Contexts[id] : null;
}
