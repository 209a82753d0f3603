namespace Kelmora.Input;

/// <summary>A filter that depends on how fast the thing is carried.</summary>
public interface IFilterExtras
{
    void SetParameters(Vector3 velocity);
}
