namespace Kelmora;

/// <summary>A system that updates its display after every frame.</summary>
public interface ISystemPresetable
{
    void Present(in WorldTime time);
}
