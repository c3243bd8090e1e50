"""Pictures of doors seen straight from the front, for the catalogue that shows them as surfaces: materials/<door>/albedo.jpg.

blender -b --factory-startup --python fronts.py [-- code ...]"""
import json
import math
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, HERE)
import studio
from kit import materials

CONTENT = os.path.dirname(HERE)
WIDTH = 512


def light(s):
    """Even light from everywhere and a little more from the upper left, so that frames and grooves stay readable."""
    import bpy
    s.world = bpy.data.worlds.new('even')
    s.world.use_nodes = True
    s.world.node_tree.nodes['Background'].inputs[0].default_value = (1, 1, 1, 1)
    s.world.node_tree.nodes['Background'].inputs[1].default_value = .75
    sun = bpy.data.objects.new('sun', bpy.data.lights.new('sun', 'SUN'))
    sun.data.energy, sun.data.angle = 1.1, .6
    sun.rotation_euler = (math.radians(50), 0, math.radians(-35))
    s.collection.objects.link(sun)


def front(product):
    import bpy
    width, height = (n / 100 for n in product['sizeCm'][:2])
    s = studio.scene()
    root = studio.load_model(CONTENT, product['code'], materials(CONTENT), {})
    root.rotation_mode = 'XYZ'
    root.rotation_euler = (0, 0, math.pi)             # models on walls look away from the camera
    eye = bpy.data.objects.new('eye', bpy.data.cameras.new('eye'))
    eye.data.type, eye.data.ortho_scale = 'ORTHO', max(width, height)
    eye.location, eye.rotation_euler = (0, -5, 0), (math.pi / 2, 0, 0)
    s.collection.objects.link(eye)
    s.camera = eye
    light(s)
    folder = os.path.join(CONTENT, 'materials', product['code'])
    os.makedirs(folder, exist_ok=True)
    studio.shoot(os.path.join(folder, 'albedo.jpg'), 48, product['code'], size=(WIDTH, round(WIDTH * height / width)), scale=1)


wanted = sys.argv[sys.argv.index('--') + 1:] if '--' in sys.argv else []
for product in json.load(open(os.path.join(CONTENT, 'products.json'), encoding='utf8')):
    if product['kind'] == 'door' and (not wanted or product['code'] in wanted):
        front(product)
