namespace Kelmora.Gui;

partial class GUIManager
{
    private static readonly List<Component> opaqueUIs = [];

    /// <summary>Something covers the whole screen.</summary>
    public static bool HasOpaqueUI => opaqueUIs.Count > 0;

    public static void NotifyOpaqueUI(Component ui, bool enabled)
    {
        if (!enabled)
            opaqueUIs.Remove(ui);
        else if (!opaqueUIs.Contains(ui))
            opaqueUIs.Add(ui);
    }
}
