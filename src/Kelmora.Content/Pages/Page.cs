using Kelmora.Content.Places;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Content.Pages;

/// <summary>A page of the interface: the name by which others find it, and how it is built below its manager.</summary>
internal sealed class Page<T>(string name, Func<SceneObject, T> build) : IPage where T : Component
{
    public string Name => name;

    /// <summary>A reference for scenes and pages that open this page.</summary>
    public CrossSceneReference<T> Reference => new(new SceneReference(SceneGuids.Interface), name);

    /// <summary>A reference for buttons that can open any page.</summary>
    public CrossSceneReference<UIPage> Opener => new(new SceneReference(SceneGuids.Interface), name);

    public Component Build(SceneObject parent) => build(parent);
}

/// <inheritdoc cref="Page{T}"/>
internal interface IPage
{
    string Name { get; }
    Component Build(SceneObject parent);
}
