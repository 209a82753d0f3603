using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>A picture, a colour or both for each state of an item for sale.</summary>
public sealed class UIVisualStateSet : Asset
{
    public State Maxed;
    public State Purchased;
    public State Available;
    public State Unaffordable;
    public State Locked;

    public enum ItemStates
    {
        Available = 0,
        Purchased = 1,
        Unaffordable = 2,
        Locked = 3,
        Maxed = 4,
    }

    /// <summary>Which values the states of a set have.</summary>
    [Flags]
    public enum InternalState
    {
        HasSprite = 1,
        HasColor = 2,
    }

    /// <summary>The picture and the colour of one state. A transparent colour counts as none.</summary>
    public readonly record struct State(Sprite? Sprite, Color Color)
    {
        public State(Color color) : this(null, color)
        {
        }
    }

    public InternalState Flags
    {
        get
        {
            InternalState flags = 0;
            for (var i = ItemStates.Available; i <= ItemStates.Maxed; i++)
            {
                var state = GetState(i);
                flags |= (state.Sprite is null ? 0 : InternalState.HasSprite) | (state.Color.A == 0 ? 0 : InternalState.HasColor);
            }
            return flags;
        }
    }

    public State GetState(ItemStates state) => state switch
    {
        ItemStates.Available => Available,
        ItemStates.Purchased => Purchased,
        ItemStates.Unaffordable => Unaffordable,
        ItemStates.Locked => Locked,
        ItemStates.Maxed => Maxed,
        _ => default,
    };

    public Color GetColor(ItemStates state) => GetState(state).Color;
    public Sprite? GetSprite(ItemStates state) => GetState(state).Sprite;

    public void Apply(Graphic graphic, ItemStates state) => Apply(graphic, GetState(state));
    public void Apply(Image image, ItemStates state) => Apply(image, GetState(state));

    public void Apply(Graphic graphic, State state)
    {
        if ((Flags & InternalState.HasColor) != 0)
            graphic.Color = state.Color;
    }

    /// <summary>Shows a state on an image. If the set has pictures, a state without one hides the image.</summary>
    public void Apply(Image image, State state)
    {
        if ((Flags & InternalState.HasSprite) != 0)
        {
            image.Enabled = state.Sprite is not null;
            if (state.Sprite is null)
                return;
            image.Sprite = state.Sprite;
        }
        Apply((Graphic)image, state);
    }
}
