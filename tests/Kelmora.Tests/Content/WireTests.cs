using System.Reflection;
using Kelmora.Input;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Content;

/// <summary>
/// What an author forgot to connect: nothing complains of it at run time, things just don't happen. Looked at are those
/// that everybody reaches the others through; the parts of a page may well do without one another.
/// </summary>
public sealed class WireTests
{
    /// <summary>Fields that may stay empty although something stands in the game that would fit, and why.</summary>
    private static readonly Dictionary<string, string> Empty = new()
    {
        ["CameraManager.ClearCamera"] = "the main camera clears the picture itself",
        ["ZDirectorSystem.DaybreakBehaviour"] = "whoever attacks a base stays when the day breaks",
    };

    [Fact]
    public void Every_wire_of_the_started_game_that_could_be_connected_is()
    {
        using var game = new AuthoredGame();
        game.Start();
        var all = new List<Component>();
        foreach (var scene in Scenes.Loaded)
            foreach (var root in scene.Roots)
                root.GetBelow(all, includeOff: true);

        var kinds = all.Select(component => component.GetType()).Distinct().ToArray();
        var forgotten = new SortedSet<string>();
        foreach (var component in all)
        {
            if (component is not (Kelmora.Game or Play or World or SystemBase or CameraManager))
                continue;
            foreach (var field in component.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
                if (typeof(Component).IsAssignableFrom(field.FieldType)
                    && field.GetCustomAttribute<NotAuthoredAttribute>() is null
                    && field.GetValue(component) is null
                    && Array.Exists(kinds, field.FieldType.IsAssignableFrom)
                    && !Empty.ContainsKey($"{field.DeclaringType!.Name}.{field.Name}"))
                    forgotten.Add($"{field.DeclaringType!.Name}.{field.Name} of {component.Name}");
        }
        Assert.True(forgotten.Count == 0, "Nobody connected:\n" + string.Join("\n", forgotten));
    }
}
