/*
 * Turns the links of a spline into ribbons and junction patches in one mesh. Run first registers
 * each link at both of its nodes, then builds the patches, and last the ribbons. This order
 * matters: the patches set how far each ribbon is cut back and which nodes stop a ribbon, and the
 * ribbons read both. Vertices go straight to the mesh, while their indices are gathered in lists
 * until the triangles are added.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Mathematics;

partial class SplineGeometry
{
    /// <summary>Builds the mesh once.</summary>
    private sealed class Generator
    {
        private const int CutBackSteps = 10;

        private readonly SplineGeometry _settings;
        private readonly SplineBase _spline;
        private readonly GeoGenerator _mesh;
        private readonly Geometry.Batch _triangles;
        private readonly Node[] _nodes;
        /// <summary>
        /// The links that already have a ribbon. It is not cleared, so a generator serves for a
        /// single run.
        /// </summary>
        private readonly HashSet<Edge> _done = new(128);
        /// <summary>
        /// The vertices of the current ribbon in pairs, left before right.
        /// </summary>
        private readonly List<int> _strip = [];

        public Generator(SplineGeometry settings, SplineBase spline, GeoGenerator mesh)
        {
            _settings = settings;
            _spline = spline;
            _mesh = mesh;
            _triangles = mesh.RequireBatch();
            _nodes = new Node[spline.Nodes.Length];
            for (var i = 0; i < _nodes.Length; i++)
                _nodes[i] = new Node();
        }

        public void Run()
        {
            for (var i = 0; i < _nodes.Length; i++)
            {
                for (var j = 0; j < _spline.Nodes[i].NextNodes.Length; j++)
                {
                    // Each end gets a Connection of its own, since the angle and the cut differ
                    // between the two nodes.
                    Connect(i, new Edge(i, j));
                    Connect(_spline.Nodes[i].NextNodes[j], new Edge(i, j));
                }
            }

            if (_settings.GenerateCentres)
            {
                for (var i = 0; i < _nodes.Length; i++)
                {
                    if (_nodes[i].Connections.Count > 2)
                        MeshJunction(i);
                }
            }

            for (var i = 0; i < _nodes.Length; i++)
            {
                foreach (var connection in _nodes[i].Connections)
                {
                    // Ribbons start only at the node a link leaves. Each link leaves exactly one
                    // node, so none is missed, and those covered by an earlier ribbon are skipped.
                    if (connection.Edge.NodeI == i && !_done.Contains(connection.Edge))
                        MeshStrip(i, connection);
                }
            }
        }

        // Adds a link to a node. A node's links are sorted clockwise, by the direction to their middles.
        private void Connect(int nodeI, Edge edge)
        {
            var to = _spline.Interpolate(edge.NodeI, edge.NNodeI, 0.5f) - _spline.Nodes[nodeI].Position;
            // This stands in for an angle and serves only for sorting. It runs from 0 to 4: a
            // middle at (0, 0, 3) gives 1, (3, 0, 0) gives 1.75 and (0, 0, -3) gives 3. The added
            // 1 avoids dividing by zero when the middle lies on the node.
            var aside = to.X / (Math.Abs(to.X) + Math.Abs(to.Z) + 1);
            var angle = to.Z < 0 ? 3 - aside : aside + 1;

            var connections = _nodes[nodeI].Connections;
            var at = 0;
            for (; at < connections.Count && connections[at].Angle <= angle; at++)
            {
                // A link that leads back to its own node is connected there twice with the same
                // angle; the second time ends here.
                if (connections[at].Edge == edge)
                    return;
            }

            connections.Insert(at, new Connection(edge, angle));
        }

        private void MeshJunction(int nodeI)
        {
            var node = _nodes[nodeI];
            List<int> border = [];
            foreach (var connection in node.Connections)
            {
                connection.Lerp = FindCutBack(nodeI, connection.Edge);
                if (connection.Lerp <= 0)
                    continue;
                border.Add(AppendVertex(GetBorder(nodeI, connection.Edge, connection.Lerp, -0.5f), new Vector2(0.5f)));
                border.Add(AppendVertex(GetBorder(nodeI, connection.Edge, connection.Lerp, 0.5f), new Vector2(0.5f)));
            }

            if (border.Count == 0)
                return;
            node.HasGeometry = true;
            var centre = AppendVertex(_spline.Nodes[nodeI].Position, new Vector2(0.5f));
            // Left and right borders follow each other clockwise, so the fan covers the ribbon
            // ends and the gaps between them in turn. The remainder joins the last vertex to the
            // first: three links give 6 border vertices and 6 triangles.
            for (var k = 0; k < border.Count; k++)
                AppendTriangle(centre, border[k], border[(k + 1) % border.Count]);
        }

        // The place on a link, from 0 at the given node, where the ribbon is half its width away from the node.
        private float FindCutBack(int nodeI, Edge edge)
        {
            var t = 0.5f;
            for (var i = 0; i < CutBackSteps; i++)
            {
                var position = _spline.Interpolate(edge.NodeI, edge.NNodeI, edge.NodeI == nodeI ? t : 1 - t);
                var distance = Vector3.Distance(position, _spline.Nodes[nodeI].Position);
                if (distance == 0)
                    return 0;
                // Scales the place by the wanted distance over the actual one. On a straight,
                // evenly spaced link of length 10 with a width of 2, 0.5 becomes 0.1 at once and
                // stays there; curves need the repetition.
                t *= _settings.Width / 2 / distance;
            }

            return t;
        }

        // Builds the ribbon along one link after another, until a junction, an end or a link that is already done.
        private void MeshStrip(int nodeI, Connection connection)
        {
            float distance = 0;
            var next = connection;
            // Adding the link both tests and marks it, which also ends the walk around a closed
            // ring.
            while (next is not null && _done.Add(next.Edge))
            {
                var farI = FarNode(nodeI, next.Edge);
                MeshEdge(nodeI, farI, next, ref distance);
                nodeI = farI;
                var arrived = next.Edge;
                // A node without a patch is passed through to its first other link, and a dead end
                // gives null.
                next = _nodes[farI].HasGeometry ? null : _nodes[farI].Connections.Find(other => other.Edge != arrived);
            }

            for (var k = 2; k + 1 < _strip.Count; k += 2)
            {
                // Each pair is joined to the one before, also across the seam between two links.
                // For vertices 0 to 3 the triangles are (2, 1, 0) and (3, 1, 2), which turn the
                // same way as those of the patches.
                AppendTriangle(_strip[k], _strip[k - 1], _strip[k - 2]);
                AppendTriangle(_strip[k + 1], _strip[k - 1], _strip[k]);
            }

            _strip.Clear();
        }

        private void MeshEdge(int nodeI, int farI, Connection connection, ref float distance)
        {
            var intervals = (int)MathF.Ceiling(10 * _settings.VertexDensity) + 1;
            var start = connection.Lerp;
            // The far node measures its cut from its own side, hence the subtraction: cuts of 0.1
            // and 0.2 leave 0.1 to 0.8. The search succeeds because Run connects each link to both
            // nodes.
            var end = 1 - _nodes[farI].Connections.Find(other => other.Edge == connection.Edge)!.Lerp;
            Vector3 previous = default;
            for (var i = 0; i <= intervals; i++)
            {
                var at = start + (end - start) * (intervals > 0 ? (float)i / intervals : 0);
                var left = GetBorder(nodeI, connection.Edge, at, -0.5f);
                var right = GetBorder(nodeI, connection.Edge, at, 0.5f);
                var middle = (left + right) / 2;
                // Counted in ribbon widths and carried on from link to link, so the texture runs
                // on through the nodes: a piece of length 1 adds 0.5 at a width of 2.
                if (i > 0)
                    distance += Vector3.Distance(middle, previous) / _settings.Width;
                previous = middle;
                _strip.Add(AppendVertex(left, new Vector2(_settings.UVScale.X * distance, 0)));
                _strip.Add(AppendVertex(right, new Vector2(_settings.UVScale.X * distance, _settings.UVScale.Y)));
            }
        }

        /// <param name="at">The place on the link, from 0 at the given node to 1 at the other.</param>
        /// <param name="side">-0.5 for the left border, 0.5 for the right, seen from the node.</param>
        private Vector3 GetBorder(int nodeI, Edge edge, float at, float side)
        {
            // A link has one direction of its own. Seen from its end node, both the place and the
            // side are reversed, so left stays left when a ribbon follows a link backwards.
            var leaves = edge.NodeI == nodeI;
            var t = leaves ? at : 1 - at;
            // The order of the operands decides the sign; swapped, they would exchange left and
            // right.
            var right = Vector3.Cross(
                _spline.InterpolateU(edge.NodeI, edge.NNodeI, t), _spline.InterpolateF(edge.NodeI, edge.NNodeI, t));
            var offset = _settings.XOffset + _settings.Width * side;
            return _spline.Interpolate(edge.NodeI, edge.NNodeI, t) + right * (leaves ? offset : -offset);
        }

        private int FarNode(int nodeI, Edge edge) =>
            edge.NodeI == nodeI ? _spline.Nodes[nodeI].NextNodes[edge.NNodeI] : edge.NodeI;

        private int AppendVertex(Vector3 position, Vector2 uv) =>
            _mesh.AppendVertex(new MeshVertex(position, uv) { Normal = Vector3.UnitY });

        private void AppendTriangle(int a, int b, int c) => _triangles.AddIndices([a, b, c], 0);
    }

    /// <summary>A link: a node and the number of its next node.</summary>
    private readonly record struct Edge(int NodeI, int NNodeI);

    /// <summary>A link at one of its two nodes.</summary>
    private sealed class Connection(Edge edge, float angle)
    {
        public readonly Edge Edge = edge;
        public readonly float Angle = angle;

        /// <summary>
        /// The place on the link where the ribbon begins beside the junction, from 0 at the node to 1 at the other.
        /// </summary>
        public float Lerp;
    }

    private sealed class Node
    {
        public readonly List<Connection> Connections = [];

        /// <summary>Whether the junction has a patch of its own.</summary>
        public bool HasGeometry;
    }
}
