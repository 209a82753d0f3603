namespace Kelmora.Input;

/// <summary>A filter that also minds how fast the thing is carried.</summary>
public interface IFilterExtras
{
    void SetParameters(Vector3 velocity);
}
