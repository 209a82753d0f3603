namespace Kelmora.Content.Missions;

/// <summary>Is told when its mission opens, and when that is over.</summary>
internal interface IStageProp
{
    void SetOpen(bool isOpen);
}
