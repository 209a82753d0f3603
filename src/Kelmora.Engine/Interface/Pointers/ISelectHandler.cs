namespace Kelmora.Engine.Interface;

/// <summary>Hears when its object becomes the selected one, and when it no longer is.</summary>
public interface ISelectHandler
{
    void OnSelect();
    void OnDeselect();
}
