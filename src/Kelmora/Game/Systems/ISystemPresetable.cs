namespace Kelmora;

/// <summary>Shown after every frame, with the world's last step.</summary>
public interface ISystemPresetable
{
    void Present(in WorldTime time);
}
