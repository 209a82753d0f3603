using System.Threading.Tasks;
using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

/// <summary>
/// The surfaces of a terrain in the order of its kinds of ground, with their pictures behind one another in two arrays.
/// </summary>
public sealed class HTerrainBakedLayers : Asset
{
    private Task<TextureArray>? _albedoRequest;
    private Task<TextureArray>? _normalsRequest;

    /// <summary>Colour, and in alpha how high each spot stands among its neighbours.</summary>
    public TextureArray? AlbedoHeightArray;

    /// <summary>Creates the colours when there are none yet. Called on another thread.</summary>
    public Func<TextureArray>? AlbedoHeightArrayResource;

    public TextureArray? NormalsArray;

    /// <summary>Creates the normals when there are none yet. Called on another thread.</summary>
    public Func<TextureArray>? NormalsArrayResource;

    public HTerrainLayer?[] TerrainLayers = [];

    /// <summary>The colours. An asynchronous call returns null until they are loaded; all callers share one load.</summary>
    public TextureArray? RequireAlbedoHeightArray(bool asynchronous) =>
        RequireTexArray(AlbedoHeightArray, AlbedoHeightArrayResource, ref _albedoRequest, asynchronous);

    /// <summary>The normals. An asynchronous call returns null until they are loaded; all callers share one load.</summary>
    public TextureArray? RequireNormalsArray(bool asynchronous) =>
        RequireTexArray(NormalsArray, NormalsArrayResource, ref _normalsRequest, asynchronous);

    private TextureArray? RequireTexArray(
        TextureArray? direct, Func<TextureArray>? resource, ref Task<TextureArray>? request, bool asynchronous)
    {
        if (direct is not null || resource is null)
            return direct;

        if (!asynchronous)
            return resource();

        request ??= Task.Run(() => Load(resource));
#pragma warning disable RS0030 // The task has ended, so this does not wait.
        return request.IsCompletedSuccessfully ? request.Result : null;
#pragma warning restore RS0030
    }

    private TextureArray Load(Func<TextureArray> resource)
    {
        try
        {
            return resource();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
            throw;
        }
    }
}
