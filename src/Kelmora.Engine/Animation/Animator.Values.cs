/*
 * Keeps numbers, bools and triggers alike as floats in _values, at the index the running
 * controller gives their hash. Setters and GetFloat call Start first, so a newly set controller is
 * taken over before its values are used.
 */
namespace Kelmora.Engine.Animation;

public partial class Animator
{
    public bool Has(string parameter) => Has(AnimatorHash.Of(parameter));
    /// <summary>
    /// Without a controller the comparison with null gives false.
    /// </summary>
    public bool Has(int parameterHash) => _controller?.IndexOf(parameterHash) >= 0;

    public void SetFloat(string parameter, float value) => SetFloat(AnimatorHash.Of(parameter), value);

    public void SetFloat(int parameterHash, float value)
    {
        if (Start() && _running!.IndexOf(parameterHash) is >= 0 and var index)
            _values[index] = value;
    }

    public float GetFloat(string parameter) => GetFloat(AnimatorHash.Of(parameter));
    public float GetFloat(int parameterHash) => Start() && _running!.IndexOf(parameterHash) is >= 0 and var index ? _values[index] : 0;

    public void SetBool(string parameter, bool value) => SetFloat(AnimatorHash.Of(parameter), value ? 1 : 0);
    public void SetBool(int parameterHash, bool value) => SetFloat(parameterHash, value ? 1 : 0);

    public void SetTrigger(string parameter) => SetFloat(AnimatorHash.Of(parameter), 1);
    /// <summary>
    /// The 1 stays until FollowChanges takes a change that has this trigger among its conditions.
    /// </summary>
    public void SetTrigger(int parameterHash) => SetFloat(parameterHash, 1);
}
