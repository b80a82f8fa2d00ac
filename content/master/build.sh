#!/bin/sh
# Makes all tables again, then checks them. Some scripts read tables that others have written, so the order matters.
cd "$(dirname "$0")" && export PYTHONDONTWRITEBYTECODE=1
python3 ../run.py $(printf 'make_%s.py ' constants items couriers keepsakes hideout bike recruiting rewards shop missions games extras seasons stages \
  map tutorial events news stories paths) check.py
