/*
 * Each method assigns a new binding to its out parameter, from whose type the compiler infers both
 * type arguments.
 */
namespace Kelmora.Gui;

/// <summary>Creates bindings for fields, whose types needn't be repeated.</summary>
public static class UIItemBindingExt
{
    public static void Create<Source, UIType>(
        out UIItemBinding<Source, UIType> field, Func<Source, UIType?> creator, Func<UIType, Source?> getData) where UIType : Component =>
        field = new(creator, getData);

    /// <summary>
    /// UpdateWithSource applies the filter, whereas items requested through BeginFilling skip it.
    /// </summary>
    public static void CreateSelf<Source, UIType>(
        out UIItemBinding<Source, UIType> field, UIType template, Func<Source, bool>? filter = null) where UIType : Component =>
        field = new(template) { ItemFilter = filter };
}
