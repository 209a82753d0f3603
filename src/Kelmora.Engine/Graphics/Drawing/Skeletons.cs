namespace Kelmora.Engine.Graphics;

/// <summary>
/// Collects the bones of all skinned meshes of a frame in one texture, from which shaders read them by their position.
/// </summary>
internal static class Skeletons
{
    // Each bone takes three pixels, which hold the rows of its matrix.
    private const int Pixels = 3;
    private const int Width = 1024;

    private static readonly PropertyId TextureId = "_BoneTex";
    private static Texture? _bones;

    /// <summary>Writes the poses of this frame into the texture, before anything is drawn.</summary>
    public static void Prepare()
    {
        var all = SkinnedMeshRenderer.Skinned;
        var count = 0;
        foreach (var renderer in all)
            if (renderer.Mesh.IsAlive())
                count += renderer.Mesh.BindPoses.Length;
        if (count == 0)
        {
            foreach (var renderer in all)
                if (renderer.Mesh.IsAlive())
                    renderer.Prepare(renderer.Mesh, -1);
            return;
        }

        var rows = (count * Pixels + Width - 1) / Width;
        if (_bones is null || _bones.Height < rows)
        {
            _bones?.Destroy();
            _bones =
                new Texture(Width, (int)BitOperations.RoundUpToPowerOf2((uint)rows), TextureFormat.RgbaFloat, name: "Bones") { Filter = TextureFilter.Point };
        }
        ShaderGlobals.SetTexture(TextureId, _bones);
        var pixels = _bones.EditRows<Vector4>(0, rows);
        var at = 0;
        foreach (var renderer in all)
        {
            if (renderer.Mesh is not { } mesh || !mesh.IsAlive())
                continue;
            var bones = mesh.BoneWeights.IsEmpty ? 0 : mesh.BindPoses.Length;
            renderer.Prepare(mesh, bones > 0 ? at : -1);
            for (var bone = 0; bone < bones; bone++)
            {
                var m = renderer.MatrixOf(mesh, bone).ForRowVectors;
                pixels[at++] = new(m.M11, m.M21, m.M31, m.M41);
                pixels[at++] = new(m.M12, m.M22, m.M32, m.M42);
                pixels[at++] = new(m.M13, m.M23, m.M33, m.M43);
            }
        }
        // Uploaded before the first pass, because a change during a pass would cut that pass in two.
        GraphicsDevice.Current.Prepare(_bones);
    }
}
