namespace Kelmora.Engine.Interface;

/// <summary>Told when its object becomes the selected one, and when it no longer is.</summary>
public interface ISelectHandler
{
    void OnSelect();
    void OnDeselect();
}
