namespace Kelmora.Content.Places;

/// <summary>The ids of the scenes. They never change, even if a scene gets another build index.</summary>
internal static class SceneGuids
{
    public const string Splash = "9d2c6a7e41f84b0fa3c5d18e7b60f214";
    public const string Game = "3f1b08c27d6e4a95b2c0e7f4518a9d36";
    public const string BackCountry = "5b0e93f7a8c24d61be47f02c9d1a63e8";
    public const string Interface = "c6e5a2d94b7f4138905d3ab1f27e6c80";
}
